using System.Numerics;

namespace Tollaven.Engine;

/// <summary>A list that the player can scroll with a finger, the mouse or its wheel.</summary>
public class Scroll : Control
{
    const float Slowing = 0.1f; // the share of the speed that is left after a second

    readonly Element inner;
    float speed, offset, lastOffset;
    double time;

    /// <param name="inner">What is scrolled; by default, a column. A row scrolls sideways.</param>
    public Scroll(Element? inner = null, string name = "") : base(name)
    {
        this.inner = Add(inner ?? new Column());
        Clips = true;
    }

    public override Element Content => inner.Content;

    /// <summary>How far one notch of the wheel scrolls, in units.</summary>
    public float WheelStep { get; set; } = 64;

    bool Sideways => inner is Row;
    float Along(Vector2 size) => Sideways ? size.X : size.Y;

    /// <summary>How far the list can scroll, in units.</summary>
    public float Range { get; private set; }
    public bool CanMove => Range > 0.5f && CanBeUsed;

    /// <summary>How far the list is scrolled: 0 at the start, 1 at the end.</summary>
    public float Share => Range <= 0 ? 0 : offset / Range;

    /// <summary>How far the list is scrolled, in units.</summary>
    public float Moved
    {
        get => offset;
        set
        {
            speed = 0;
            offset = Math.Clamp(value, 0, MathF.Max(0, Range));
        }
    }

    /// <summary>Scrolls just far enough to show the whole element.</summary>
    public void Show(Element element)
    {
        App.Interface.LayoutNow();
        var there = new Rect(0, 0, element.Bounds.Width, element.Bounds.Height).Transformed(element.ToCanvas);
        var here = new Rect(0, 0, Bounds.Width, Bounds.Height).Transformed(ToCanvas);
        var before = Along(there.Place - here.Place);
        var after = before + Along(there.Size) - Along(here.Size);
        Moved = offset + (before < 0 ? before : MathF.Max(0, after));
    }

    protected internal override bool GivesWayToScroll => !CanMove;

    protected override void Pressed(Pointer pointer) => (speed, lastOffset) = (0, offset);

    protected override void Dragged(Pointer pointer, Vector2 by) =>
        offset = Math.Clamp(offset - Along(by) / (Canvas?.PixelsPerUnit ?? 1), 0, Range);

    protected override void Released(Pointer pointer, bool over, bool lost)
    {
        if (lost)
            speed = 0;
    }

    internal void Wheel(Vector2 by) => Moved = offset - (by.Y != 0 ? by.Y : by.X) * WheelStep;

    private protected override void BeforeLayout()
    {
        base.BeforeLayout();
        length = Along(inner.Wanted(Bounds.Width));
        Range = MathF.Max(0, length - Along(Bounds.Size));
        var passed = (float)(App.Real.Now - time);
        time = App.Real.Now;
        if (IsHeld && passed > 0)
        {
            // The average speed of the last moments. If the finger rests before it is lifted, the list doesn't slide on.
            speed = Geometry.Lerp(speed, (offset - lastOffset) / passed, Geometry.CatchUp(1 / 0.06f, passed));
            lastOffset = offset;
        }
        else if (speed != 0 && passed > 0)
        {
            offset += speed * passed;
            speed *= MathF.Pow(Slowing, passed);
            if (MathF.Abs(speed) < 4 || offset < 0 || offset > Range)
                speed = 0;
        }
        offset = Math.Clamp(offset, 0, Range);
    }
    float length;

    private protected override Rect Place(Element child)
    {
        if (child != inner)
            return base.Place(child);
        var size = MathF.Max(length, Along(Bounds.Size));
        return Sideways ? new(-offset, 0, size, Bounds.Height) : new(0, -offset, Bounds.Width, size);
    }
}
