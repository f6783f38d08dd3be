using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Beams from the centre, as wide as the gaps between them.</summary>
/// <param name="overCorners">The rays reach into the corners, for a parent that clips them. Otherwise they end in a circle.</param>
public sealed class Rays(int count, Colour colour, bool overCorners = false) : Shape(name: "Rays")
{
    protected override void Draw(Pen pen, Vector2 size)
    {
        var reach = overCorners ? 0.52f * size.Length() : MathF.Min(size.X, size.Y) / 2;
        for (var i = 0; i < count; i++)
            pen.Form([size / 2, End(i - 0.25f), End(i + 0.25f)], colour, colour);

        Vector2 End(float ray)
        {
            var (sin, cos) = MathF.SinCos(ray * MathF.Tau / count);
            return size / 2 + new Vector2(sin, -cos) * reach;
        }
    }
}
