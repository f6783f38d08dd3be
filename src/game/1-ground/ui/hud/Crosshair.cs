using Tollaven.Engine;

namespace Tollaven;

/// <summary>The small mark in the middle of the screen. It is visible while the mouse turns the player's view.</summary>
public sealed class Crosshair : Shape
{
    public Crosshair() : base(Paint, "Crosshair")
    {
        Anchor = Anchor.Centre;
        Size = new(14);
        Add(new EachFrame(() => Opacity = App.Input.CapturesMouse ? 1 : 0));
    }

    static void Paint(Pen pen, System.Numerics.Vector2 size)
    {
        pen.Disc(size / 2, 6, "#06243A8C", "#06243A8C");
        pen.Disc(size / 2, 3.6f, Colour.White, Colour.White);
    }
}
