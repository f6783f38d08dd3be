/*
 * Keeps a share from 0 to 1, which a press or drag changes through MoveTo and which Place turns
 * into the position of the knob and the width of the fill. Both use the same scale, so the knob's
 * middle follows the pointer.
 */
using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Lets the player choose a value from 0 to 1. The fill ends at the middle of the knob.</summary>
public class Slider : Control
{
    readonly Element? fill, knob;
    float share;

    public Slider(Element? fill = null, Element? knob = null, string name = "") : base(name)
    {
        this.fill = fill;
        this.knob = knob;
        if (fill != null)
            Add(fill);
        if (knob != null)
            Add(knob);
    }

    /// <summary>Raised when the player moves the slider, not when code sets Value.</summary>
    public Signal<float> Changed { get; } = new();

    public float Value
    {
        get => share;
        set => share = Math.Clamp(value, 0, 1);
    }

    protected internal override bool GivesWayToScroll => false;
    protected override void Pressed(Pointer pointer) => MoveTo(pointer);
    protected override void Dragged(Pointer pointer, Vector2 by) => MoveTo(pointer);

    void MoveTo(Pointer pointer)
    {
        // The knob's middle travels from half a knob to the width less half a knob. With a width
        // of 200 and a knob of 20, a pointer at 100 gives (100 - 10) / 180 = 0.5. The minimum of 1
        // avoids dividing by zero if the knob fills the slider.
        var half = (knob?.Width ?? 0) / 2;
        var next = Math.Clamp((FromWindow(pointer.Place).X - half) / MathF.Max(1, Bounds.Width - 2 * half), 0, 1);
        // Dragging on beyond an end gives the same clamped share, so it raises no signal.
        if (next == share)
            return;
        share = next;
        Changed.Raise(Value);
    }

    private protected override Rect Place(Element child)
    {
        var place = base.Place(child);
        if (child != fill && child != knob)
            return place;
        var half = (knob?.Width ?? 0) / 2;
        var middle = half + share * (Bounds.Width - 2 * half);
        return child == knob ? place with { X = middle - place.Width / 2 } : place with { Width = middle - place.X };
    }
}
