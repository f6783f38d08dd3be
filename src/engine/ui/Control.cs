using System.Numerics;

namespace Tollaven.Engine;

/// <summary>An element that a pointer can take hold of.</summary>
public abstract class Control : Element
{
    protected Control(string name = "") : base(name) => Hit = Hit.Shield;

    /// <summary>The mouse is over it.</summary>
    public bool IsPointedAt { get; internal set; }
    /// <summary>A finger or the mouse holds it.</summary>
    public bool IsHeld { get; private set; }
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
    protected virtual void Dragged(Pointer pointer, Vector2 by) { }
    /// <summary>Let go over it, or elsewhere, or taken away from the pointer (lost).</summary>
    protected virtual void Released(Pointer pointer, bool over, bool lost) { }
    protected internal virtual void Wheel(Pointer pointer, Vector2 by) { }
    protected internal virtual void Typed(string text) { }
    protected internal virtual void KeyPressed(string key) { }

    internal void Press(Pointer pointer)
    {
        IsHeld = true;
        Pressed(pointer);
    }

    internal void Drag(Pointer pointer, Vector2 by)
    {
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
        if (CanBeUsed)
            Clicked.Raise();
    }

    protected override void Pressed(Pointer pointer) => PressedDown.Raise();

    protected override void Released(Pointer pointer, bool over, bool lost)
    {
        LetGo.Raise();
        if (over && !lost)
            Click();
    }
}
