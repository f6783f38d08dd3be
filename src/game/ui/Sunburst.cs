using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A coloured well with rays from its middle, to show something off in. What is added to it is cut at its edge.</summary>
public sealed class Sunburst : Element
{
    const int Rays = 14;

    public Sunburst(Colour top, Colour foot, float radius, float rayStrength = 0.3f) : base("Well")
    {
        (Clips, ClipRadius) = (true, radius);
        Add(new Panel(new(radius, new Coat(0, top, foot))));
        Add(new Shape(DrawRays) { Opacity = rayStrength });
    }

    static void DrawRays(Pen pen, Vector2 size)
    {
        for (var i = 0; i < Rays; i++)
            pen.Form([size / 2, Rim(i), Rim(i + 0.5f)], Colour.White, Colour.White);

        Vector2 Rim(float ray)
        {
            var (sin, cos) = MathF.SinCos(ray * MathF.Tau / Rays);
            return size / 2 + new Vector2(sin, -cos) * size.Length() * 0.52f;
        }
    }
}
