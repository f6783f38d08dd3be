using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A small star of light with four points. Its offset is the position of its centre.</summary>
public sealed class Glint : Shape
{
    const float Waist = 0.3f; // distance of the inner corners from the centre, as a share of the points' distance
    const double FlashTime = 0.5;

    readonly Colour? colour;

    /// <summary>Makes a golden glint with a glow. It is only visible during <see cref="Flash"/>.</summary>
    public Glint(float size) : base(name: "Glint")
    {
        Size = new(size);
        Pivot = new(0.5f);
        Opacity = 0;
    }

    /// <summary>Makes a plain glint that is always visible, for code that animates it in its own way.</summary>
    public Glint(float size, Colour colour) : this(size)
    {
        this.colour = colour;
        Opacity = 1;
    }

    /// <param name="drift">How far the glint moves during the flash.</param>
    public Tween Flash(double after, Vector2 drift = default, double seconds = FlashTime)
    {
        Opacity = 0;
        return this.Tween("flash", seconds, t =>
        {
            var swelling = MathF.Sin(t * MathF.PI);
            Opacity = MathF.Min(2 * swelling, 1);
            Zoom = 0.3f + 0.7f * swelling;
            Position = new(drift * t, 0);
        }).Ease(Ease.Linear).Wait(after);
    }

    protected override void Draw(Pen pen, Vector2 size)
    {
        if (colour == null)
            pen.Shadow(new Rect(0, 0, size.X, size.Y).Grown(-size.X * 0.3f), size.X, size.X * 0.3f, "#FFB81F80");
        Span<Vector2> corners = stackalloc Vector2[8];
        for (var i = 0; i < corners.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners.Length);
            corners[i] = size / 2 * (Vector2.One + new Vector2(sin, -cos) * (i % 2 == 0 ? 1 : Waist));
        }
        pen.Form(corners, colour ?? "#FFFFDE", colour ?? "#FFE675");
    }
}
