/*
 * Draws a ring with a quarter missing and sets its angle from the clock in each frame, so its
 * speed doesn't depend on the frame rate.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A turning wheel that asks the player to wait.</summary>
public sealed class Spinner : Shape
{
    const float DegreesPerSecond = 240;

    readonly Colour colour;

    public Spinner(float size, Colour colour) : base(name: "Spinner")
    {
        Size = new(size);
        this.colour = colour;
        // At 240 degrees per second, a full turn takes 1.5 seconds.
        Add(new EachFrame(() => Angle = (float)(DegreesPerSecond * App.Real.Now % 360)));
    }

    protected override void Draw(Pen pen, Vector2 size) => pen.Arc(size / 2, size.X / 2, size.X / 6, 0, 270, colour, colour);
}
