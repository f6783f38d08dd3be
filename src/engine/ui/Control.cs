using System.Numerics;

namespace Tollaven.Engine;

/// <summary>What a control should look like.</summary>
public enum ControlState : byte { Normal, PointedAt, Pressed, Disabled }

/// <summary>An element that the player can use, such as a button, a slider or a list.</summary>
public abstract class Control : Element
{
    protected Control(string name = "") : base(name) => Hit = Hit.Shield;

    public ControlState State { get; private set; }
    /// <summary>Raised after the layout if State has changed.</summary>
    public Signal<ControlState> StateChanged { get; } = new();

    /// <summary>True while the mouse is over the control.</summary>
    public bool IsPointedAt { get; internal set; }
    /// <summary>True from a press on the control until it is released.</summary>
    public bool IsHeld { get; private set; }
    bool isUnderPointer;

    /// <summary>True if the control is active, and neither it nor a parent is disabled.</summary>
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

    /// <summary>If true, a drag that begins on this control scrolls the list around it.</summary>
    protected internal virtual bool GivesWayToScroll => true;
    /// <summary>If true, the control gets all typed text after a press.</summary>
    protected internal virtual bool TakesFocus => false;

    protected virtual void Pressed(Pointer pointer) { }
    /// <summary>Called when the pointer that holds the control has moved, with the distance in pixels.</summary>
    protected virtual void Dragged(Pointer pointer, Vector2 by) { }
    /// <summary>Called when the pointer no longer holds the control.</summary>
    /// <param name="over">True if the pointer was over the control.</param>
    /// <param name="lost">True if the press was cancelled, for example because it turned into scrolling.</param>
    protected virtual void Released(Pointer pointer, bool over, bool lost) { }
    protected internal virtual void Typed(string text) { }
    protected internal virtual void KeyPressed(string key) { }

    private protected override void BeforeLayout()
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

/// <summary>An area that can be clicked. The elements inside give it its look.</summary>
public class Button : Control
{
    public Button(Action? clicked = null, string name = "") : base(name)
    {
        if (clicked != null)
            Clicked.Add(clicked);
    }

    public Signal Clicked { get; } = new();
    public Signal PressedDown { get; } = new();
    public Signal PressEnded { get; } = new();

    /// <summary>Does the same as a click by the player. So it does nothing if the button can't be used.</summary>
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
        PressEnded.Raise();
        if (over && !lost)
            Click();
    }
}

/// <summary>A switch whose knob slides from side to side.</summary>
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

    /// <summary>Raised when the switch is clicked, not when code sets IsOn.</summary>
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
