/*
 * Hides the change from one day to the next. DayNightCycle calls Darken, changes the day and opens
 * the results in its callback, and calls Clear once the player has read them. Active both shows
 * the canvas and answers IsDark, so the change counts from the first moment of darkening until the
 * last of clearing.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A picture of the town at night, which covers the screen between two days.</summary>
public sealed class DayChangerScreen : Canvas
{
    const double FadeTime = 1;
    const int Stars = 70;

    public DayChangerScreen() : base("Night falls")
    {
        Level = CanvasLevels.Night;
        Opacity = 0;
        Active = false;
        Hit = Hit.Shield;
        Add(new Shape(Draw));
    }

    public bool IsDark => Active;

    public void Darken(Action then)
    {
        Active = true;
        // The callback runs only at full opacity, so the player doesn't see the station being
        // reset.
        this.Tween("dark", FadeTime, t => Opacity = t).Then(then);
    }

    public void Clear() => this.Tween("dark", FadeTime, t => Opacity = 1 - t).Then(() => Active = false);

    static void Draw(Pen pen, Vector2 size)
    {
        pen.Box(new(0, 0, size.X, size.Y), 0, "#0E1A55", "#5B62B8");
        // These factors spread the stars evenly, but not in rows.
        for (var i = 1; i <= Stars; i++)
            pen.Disc(new(size.X * (i * 0.618034f % 1), size.Y * 0.8f * (i * 0.754878f % 1)), 1.2f + i % 4, "#FFF6D8C0", "#FFF6D8C0");
        var moon = new Vector2(size.X * 0.82f, size.Y * 0.2f);
        pen.Shadow(new(moon.X - 60, moon.Y - 60, 120, 120), 60, 55, "#FFE9A866");
        pen.Disc(moon, 58, "#FFF7DA", "#FFE6A0");

        var width = size.X / 13;
        // Houses are shifted left by up to 0.36 of a width, so 13 wouldn't reach the right edge:
        // number 12 ends at 12.94 widths, and number 13 covers the rest.
        for (var i = 0; i < 14; i++)
        {
            var top = size.Y * (0.9f - 0.022f * (i * 7 % 4));
            var house = new Rect(i * width - width * 0.12f * (i * 3 % 4), top, width * 0.94f, size.Y - top + 20);
            pen.Form([new(house.X - 10, top + 6), new(house.Centre.X, top - 62), new(house.Right + 10, top + 6)], "#2B3474", "#222B66");
            pen.Box(house, 4, "#222B66", "#161C48");
            for (var window = 0; window < 3; window++)
            {
                // A fixed pattern, so each redraw lights the same windows. In house 0 the
                // remainders are 2, 5 and 1, so only its middle window is dark.
                if ((i + 2) * (window + 3) * 5 % 7 < 4)
                    pen.Box(new(house.X + width * (0.13f + window * 0.26f), top + 28, width * 0.15f, 30), 5, "#FFE9A8", "#FFC766");
            }
        }
    }
}
