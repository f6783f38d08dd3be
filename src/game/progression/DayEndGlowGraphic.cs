using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// What keeps the day's card alive while it is read: motes that rise over its picture, or a shine that sweeps over its button.
/// </summary>
public sealed class DayEndGlowGraphic(bool buttonShine) : Shape(name: "Glow")
{
    const float RedrawGap = 1 / 30f;
    const int Motes = 16;
    const float SweepEvery = 3.6f, SweepTime = 1.05f;

    float time;

    /// <summary>Seconds since it began; below zero it has not yet.</summary>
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
            DrawMotes(pen, size);
    }

    void DrawMotes(Pen pen, Vector2 size)
    {
        for (var i = 0; i < Motes; i++)
        {
            var risen = (0.618f * i + 0.075f * time) % 1;
            var place = new Vector2(size.X * (0.259f * i % 1) + 13 * MathF.Sin(0.6f * time + i), size.Y * (1 - risen));
            var (radius, strength) = (3 + i % 3, (0.55f + 0.35f * MathF.Sin(2 * time + i)) * MathF.Sin(MathF.PI * risen));
            pen.Shadow(new(place.X - radius / 2f, place.Y - radius / 2f, radius, radius), radius, radius / 2f,
                new Colour(1, 0.86f, 0.45f, strength));
        }
    }

    void DrawShine(Pen pen, Vector2 size)
    {
        var swept = time % SweepEvery / SweepTime;
        if (swept is <= 0 or >= 1)
            return;
        var (middle, lean) = ((1.6f * swept - 0.3f) * size.X, 0.075f * size.X);
        var light = new Colour(1, 1, 0.83f, 0.1f * MathF.Sin(MathF.PI * swept));
        // Bands on top of each other: brightest in the middle.
        for (var half = 0.09f * size.X; half > 0.02f * size.X; half -= 0.03f * size.X)
            pen.Form([new(middle + lean - half, 0), new(middle + lean + half, 0),
                new(middle - lean + half, size.Y), new(middle - lean - half, size.Y)], light, light);
    }
}
