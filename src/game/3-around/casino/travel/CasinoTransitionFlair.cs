using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Decorates the loading screen: golden rays and stars, with a burst of stars at the end. With <see cref="Marquee"/>, two rows of
/// flickering light bulbs.
/// </summary>
public sealed class CasinoTransitionFlair(string name) : Shape(name: name)
{
    float time, burst = -1;
    int frame = -1;

    public bool Marquee { get; init; }

    /// <param name="completion">Seconds since the bar was full. Negative before that.</param>
    public void Animate(float seconds, float completion)
    {
        if (frame == (int)(seconds * 20))
            return;
        frame = (int)(seconds * 20);
        time = seconds;
        burst = completion;
        Redraw();
    }

    protected override void Draw(Pen pen, Vector2 size)
    {
        if (Marquee)
        {
            for (var i = 0; i < 36; i++)
            {
                var (row, bulb) = Math.DivRem(i, 18);
                var light = new Colour(1, 0.9f, 0.6f, 0.72f + 0.28f * MathF.Sin(4 * time - 0.65f * bulb - row));
                pen.Disc(new(24 + (size.X - 48) * bulb / 17, row == 0 ? size.Y - 12 : 12), 4.5f, light, light);
            }
            return;
        }
        var centre = size / 2;
        var reach = 0.6f * size.Length();
        var ray = new Colour(1, 0.83f, 0.38f, 0.1f);
        for (var i = 0; i < 16; i++)
        {
            var angle = i * MathF.PI / 8 - 0.025f * time;
            pen.Triangle(centre, ray, centre + Way(angle) * reach, ray.Fade(0), centre + Way(angle + 0.1f) * reach, ray.Fade(0));
        }
        for (var i = 0; i < 18; i++)
        {
            var share = new Vector2(0.07f + 0.618034f * i % 0.86f, 0.94f - 0.381966f * i % 0.88f);
            Star(pen, share * size, 6 + 3 * MathF.Sin(2 * time + i), 0.28f, new(1, 0.85f, 0.44f, 0.6f));
        }
        if (burst is < 0 or >= 1)
            return;
        var flown = 1 - MathF.Pow(1 - burst, 3);
        for (var i = 0; i < 24; i++)
            Star(pen, centre + flown * 0.43f * size * Way(i * MathF.PI / 12), 9 * (1 - burst), 0.35f, new(1, 0.85f, 0.35f, 1 - burst));
    }

    static Vector2 Way(float radians) => new(MathF.Cos(radians), MathF.Sin(radians));

    /// <summary>Draws a star with four points. The smaller the inner share, the sharper they are.</summary>
    public static void Star(Pen pen, Vector2 centre, float radius, float inner, Colour colour)
    {
        Span<Vector2> corners = stackalloc Vector2[8];
        for (var i = 0; i < corners.Length; i++)
            corners[i] = centre + Way(i * MathF.PI / 4) * radius * (i % 2 == 0 ? 1 : inner);
        pen.Form(corners, colour, colour);
    }
}
