using System.Numerics;

namespace Tollaven.Engine;

/// <summary>What a control should look like.</summary>
public enum ControlState : byte { Normal, PointedAt, Pressed, Disabled }

/// <summary>An element that a pointer can take hold of.</summary>
public abstract class Control : Element
{
    protected Control(string name = "") : base(name) => Hit = Hit.Shield;

    public ControlState State { get; private set; }
    /// <summary>It looks different now. Told once a frame at most, when the elements get their places.</summary>
    public Signal<ControlState> StateChanged { get; } = new();

    /// <summary>The mouse is over it.</summary>
    public bool IsPointedAt { get; internal set; }
    /// <summary>A finger or the mouse holds it.</summary>
    public bool IsHeld { get; private set; }
    bool isUnderPointer;

    /// <summary>Neither it nor a branch it is in is disabled.</summary>
    public bool CanBeUsed
    {
        get
        {
            for (Node? node = this; node is Element element; node = node.Parent)
            {
                if (element.Disabled)
                    return false;
            }
            return IsActive;
        }
    }

    /// <summary>A drag that begins here may turn out to be meant for the list around it.</summary>
    protected internal virtual bool GivesWayToScroll => true;
    /// <summary>Once pressed, it gets what is typed.</summary>
    protected internal virtual bool TakesFocus => false;

    protected virtual void Pressed(Pointer pointer) { }
    /// <summary>The pointer that holds it has moved, by so many window pixels.</summary>
    protected virtual void Dragged(Pointer pointer, Vector2 by) { }
    /// <summary>Let go over it, or elsewhere, or taken away from the pointer (lost).</summary>
    protected virtual void Released(Pointer pointer, bool over, bool lost) { }
    protected internal virtual void Typed(string text) { }
    protected internal virtual void KeyPressed(string key) { }

    private protected override void Plan()
    {
        var state = disabled ? ControlState.Disabled : IsHeld && isUnderPointer ? ControlState.Pressed :
            IsPointedAt ? ControlState.PointedAt : ControlState.Normal;
        if (state == State)
            return;
        State = state;
        App.Interface.Changed.Enqueue(this);
    }

    internal void Press(Pointer pointer)
    {
        IsHeld = isUnderPointer = true;
        Pressed(pointer);
    }

    internal void Drag(Pointer pointer, Vector2 by, bool over)
    {
        isUnderPointer = over;
        if (IsHeld)
            Dragged(pointer, by);
    }

    internal void Release(Pointer pointer, bool over, bool lost)
    {
        if (!IsHeld)
            return;
        IsHeld = false;
        Released(pointer, over, lost);
    }
}

/// <summary>Something to press. What it looks like lies inside it.</summary>
public class Button : Control
{
    public Button(Action? clicked = null, string name = "") : base(name)
    {
        if (clicked != null)
            Clicked.Add(clicked);
    }

    public Signal Clicked { get; } = new();
    public Signal PressedDown { get; } = new();
    public Signal LetGo { get; } = new();

    /// <summary>Does exactly what a finger does: nothing when the button can't be used.</summary>
    public void Click()
    {
        if (!CanBeUsed)
            return;
        OnClick();
        Clicked.Raise();
    }

    private protected virtual void OnClick() { }

    protected override void Pressed(Pointer pointer) => PressedDown.Raise();

    protected override void Released(Pointer pointer, bool over, bool lost)
    {
        LetGo.Raise();
        if (over && !lost)
            Click();
    }
}

/// <summary>A button that stays on or off. Its knob slides from side to side.</summary>
public class Toggle : Button
{
    const double SlideTime = 0.16;

    readonly Element? knob;
    bool isOn;
    float share;

    public Toggle(bool isOn, Element? knob = null, string name = "") : base(null, name)
    {
        this.isOn = isOn;
        this.knob = knob;
        share = isOn ? 1 : 0;
        if (knob != null)
            Add(knob);
    }

    /// <summary>Told when the player flips it, not when the game does.</summary>
    public Signal<bool> Changed { get; } = new();

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value)
                return;
            isOn = value;
            if (IsActive)
                Slide(share, value ? 1 : 0);
            else
                share = value ? 1 : 0;
        }
    }

    void Slide(float from, float to) => this.Tween("knob", SlideTime, t => share = Geometry.Lerp(from, to, t)).Ease(Ease.CubicOut);

    private protected override void OnClick()
    {
        IsOn = !IsOn;
        Changed.Raise(isOn);
    }

    private protected override Rect Place(Element child)
    {
        var place = base.Place(child);
        return child == knob ? place with { X = Geometry.Lerp(place.X, Bounds.Width - place.Right, share) } : place;
    }
}
