using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Moving light on the card with the day's results: lamps, motes and stars on its picture, or a shine that sweeps over its button.
/// </summary>
public sealed class DayEndGlowGraphic(bool buttonShine) : Shape(name: "Glow")
{
    const float RedrawGap = 1 / 30f;
    const int Motes = 16;
    const float SweepEvery = 3.6f, SweepTime = 1.05f;

    /// <summary>Places in the picture, from (0, 0) to (1, 1).</summary>
    static readonly Vector2[]
        Lamps = [new(0.447f, 0.26f), new(0.607f, 0.325f), new(0.727f, 0.37f), new(0.35f, 0.56f), new(0.853f, 0.145f)],
        Stars = [new(0.06f, 0.15f), new(0.15f, 0.07f), new(0.94f, 0.1f)];

    float time;

    /// <summary>Sets the time of the animation in seconds. The shine doesn't begin before 0.</summary>
    public void SetTime(float value)
    {
        if (MathF.Abs(value - time) < RedrawGap)
            return;
        time = value;
        Redraw();
    }

    protected override void Draw(Pen pen, Vector2 size)
    {
        if (buttonShine)
            DrawShine(pen, size);
        else
            DrawAtmosphere(pen, size);
    }

    void DrawAtmosphere(Pen pen, Vector2 size)
    {
        for (var i = 0; i < Lamps.Length; i++)
            Glow(pen, Lamps[i] * size, i == 4 ? 30 : 20, new(1, 0.68f, 0.2f, 0.045f + 0.025f * MathF.Sin(1.7f * time + 2 * i)));
        DrawMotes(pen, size);
        for (var i = 0; i < Stars.Length; i++)
            Glow(pen, Stars[i] * size, 6, new(1, 0.87f, 0.4f, 0.12f * (1 + MathF.Sin(2.3f * time + 2 * i))));
    }

    static void Glow(Pen pen, Vector2 place, float radius, Colour colour) =>
        pen.Shadow(new(place.X - radius / 2, place.Y - radius / 2, radius, radius), radius, radius / 2, colour);

    void DrawMotes(Pen pen, Vector2 size)
    {
        for (var i = 0; i < Motes; i++)
        {
            var risen = (0.618f * i + 0.075f * time) % 1;
            var place = new Vector2(size.X * (0.259f * i % 1) + 13 * MathF.Sin(0.6f * time + i), size.Y * (1 - risen));
            var (radius, strength) = (3 + i % 3, (0.55f + 0.35f * MathF.Sin(2 * time + i)) * MathF.Sin(MathF.PI * risen));
            Glow(pen, place, radius, new(1, 0.86f, 0.45f, strength));
        }
    }

    void DrawShine(Pen pen, Vector2 size)
    {
        var swept = time % SweepEvery / SweepTime;
        if (swept is <= 0 or >= 1)
            return;
        var (middle, lean) = ((1.6f * swept - 0.3f) * size.X, 0.075f * size.X);
        var light = new Colour(1, 1, 0.83f, 0.1f * MathF.Sin(MathF.PI * swept));
        // Several bands lie on top of each other, so the middle is brightest.
        for (var half = 0.09f * size.X; half > 0.02f * size.X; half -= 0.03f * size.X)
            pen.Form([new(middle + lean - half, 0), new(middle + lean + half, 0),
                new(middle - lean + half, size.Y), new(middle - lean - half, size.Y)], light, light);
    }
}
