using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A little star of light with four points. It is only seen while it flashes.</summary>
public sealed class Glint : Shape
{
    const float Waist = 0.283f;
    const double FlashTime = 0.5;

    public Glint(float size) : base(name: "Glint") => (Size, Pivot, Opacity) = (new(size), new(0.5f), 0);

    /// <param name="drift">How far it floats meanwhile.</param>
    public Tween Flash(double after, Vector2 drift = default, double seconds = FlashTime)
    {
        Opacity = 0;
        return this.Tween("flash", seconds, t =>
        {
            var swelling = MathF.Sin(t * MathF.PI);
            (Opacity, Zoom, Position) = (MathF.Min(2 * swelling, 1), 0.3f + 0.7f * swelling, new(drift * t, 0));
        }).Ease(Ease.Linear).Wait(after);
    }

    protected override void Draw(Pen pen, Vector2 size)
    {
        pen.Shadow(new Rect(0, 0, size.X, size.Y).Grown(-size.X * 0.3f), size.X, size.X * 0.3f, "#FFB81F80");
        DrawStar(pen, size, Waist, "#FFFFDE", "#FFE675");
    }

    /// <param name="waist">How far out its inner corners lie, as a share of its points.</param>
    public static void DrawStar(Pen pen, Vector2 size, float waist, Colour top, Colour foot)
    {
        Span<Vector2> corners = stackalloc Vector2[8];
        for (var i = 0; i < corners.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners.Length);
            corners[i] = size / 2 * (Vector2.One + new Vector2(sin, -cos) * (i % 2 == 0 ? 1 : waist));
        }
        pen.Form(corners, top, foot);
    }
}
