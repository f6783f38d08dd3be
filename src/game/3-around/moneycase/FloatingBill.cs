using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A banknote that drifts upwards in front of a window, fades out, and starts again somewhere else.</summary>
public sealed class FloatingBill : PictureView
{
    const float LongestStep = 0.05f;

    readonly Chance chance = Game.App.Random("banknotes");
    readonly Vector2 card;
    // Relative to the size of the window. The origin is the middle of the window's picture, and Y points up.
    Vector2 start, travel;
    float sway;
    float age, lifetime, phase, angle, turn;

    public FloatingBill(Vector2 card) : base(StationUITheme.Icon("Banknote"), "Banknote")
    {
        this.card = card;
        Anchor = new(0.5f, 0.36f);
        Sizing = Sizing.Visible;
        Opacity = 0;
        Pivot = new(0.5f);
        Add(new EachFrame(Drift));
    }

    /// <param name="delay">Seconds before the banknote appears. If negative, it is already on its way.</param>
    public void Restart(float delay)
    {
        (age, Opacity) = (-delay, 0);
        lifetime = chance.Between(1.25f, 1.8f);
        start = new(chance.Between(-0.27f, 0.27f), chance.Between(-0.08f, 0.06f));
        travel = new(chance.Between(-0.17f, 0.17f), chance.Between(0.12f, 0.22f));
        sway = chance.Between(0.012f, 0.035f);
        phase = chance.Between(0, MathF.Tau);
        angle = chance.Between(-28, 28);
        turn = chance.Between(-65, 65);
        Size = new Vector2(1, 2 / 3f) * card.X * chance.Between(0.16f, 0.21f);
    }

    void Drift()
    {
        age += MathF.Min(Clock.Delta, LongestStep);
        if (age >= lifetime)
            Restart(chance.Between(0.06f, 0.36f));
        if (age < 0)
            return;
        var t = age / lifetime;
        var across = start.X + t * travel.X + sway * MathF.Sin(7 * t + phase);
        var up = start.Y + Ease.QuadOut.At(t) * travel.Y;
        Position = new(card.X * across, -card.Y * up, 0);
        Angle = angle + t * turn;
        Zoom = 0.75f + 0.25f * MathF.Sin(MathF.PI * t);
        Opacity = 0.88f * MathF.Min(t / 0.16f, 1) * MathF.Min((1 - t) / 0.27f, 1);
    }
}
