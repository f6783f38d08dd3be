using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// One of the <see cref="FlyingCoins"/>. The coin falls until it is collected. Then it flies to the wallet with a streak behind it.
/// </summary>
sealed class FlyingCoin
{
    const float GatherDuration = 0.18f;
    const float Gravity = 950;

    /// <summary>How a burst is collected.</summary>
    /// <param name="FlightDuration">Seconds that each coin flies.</param>
    /// <param name="DepartureSpread">Seconds between the first and the last departure.</param>
    /// <param name="Tumbles">The coins keep turning on their way.</param>
    public readonly record struct Style(float FlightDuration, float DepartureSpread, bool Tumbles = false);

    readonly Element layer;
    readonly Shape streak;
    Vector2 position, velocity;
    float age, spin;
    // For the flight to the wallet:
    Vector2 start, drift, departure;
    float delay;
    bool gathers;

    public FlyingCoin(Element layer)
    {
        this.layer = layer;
        streak = layer.Add(new Shape(DrawStreak) { Active = false, Pivot = new(0.5f) });
    }

    public PictureView View { get; } = new() { Active = false, Pivot = new(0.5f) };
    public bool IsInAir => View.Active;
    /// <summary>Seconds that the coin falls if nobody collects it.</summary>
    public float Lifetime { get; set; }

    float Unit => FlyingCoins.UnitOf(layer);
    float Delta => layer.Clock.Delta;
    // A coin looks narrower while it turns.
    float TurnedWidth => MathF.Max(MathF.Abs(MathF.Cos(6 * age)), 0.4f);

    public void Launch(Picture picture, Vector2 position, Vector2 velocity, float size, float angle, float spin)
    {
        (this.position, this.velocity, this.spin, age) = (position, velocity, spin, 0);
        (View.Picture, View.Size, View.Angle, View.Active) = (picture, new(size), angle, true);
        Show(0.2f, 1, 1);
    }

    public void Vanish() => View.Active = streak.Active = false;

    public void Fall()
    {
        age += Delta;
        velocity.Y += Gravity * Unit * Delta;
        position += velocity * Delta;
        View.Angle += spin * Delta;
        streak.Active = false;
        if (age >= Lifetime)
            View.Active = false;
        else
            Show(MathF.Min(age / 0.1f, 1), TurnedWidth, MathF.Min((Lifetime - age) / 0.4f, 1));
    }

    /// <summary>Lets the coin drift on for this many seconds, and then sends it to the wallet.</summary>
    public void Depart(float delay)
    {
        (this.delay, start, gathers) = (delay, position, false);
        var (speed, most) = (velocity.Length(), 220 * Unit);
        drift = speed > most ? velocity * (most / speed) : velocity;
        departure = Drifted(delay);
    }

    /// <summary>Moves the coin to this place, lets it wait there for this many seconds, and then sends it to the wallet.</summary>
    public void GatherAt(Vector2 place, float delay) =>
        (this.delay, start, departure, gathers) = (GatherDuration + delay, position, place, true);

    Vector2 Drifted(float time) => start + drift * (1 - MathF.Exp(-4 * time)) * 0.25f;

    /// <summary>Moves the coin towards the wallet. True once it has arrived.</summary>
    /// <param name="time">Seconds since the collection began.</param>
    public bool Fly(float time, Vector2 home, in Style style)
    {
        age += Delta;
        var before = position;
        var flown = Math.Clamp((time - delay) / style.FlightDuration, 0, 1);
        if (flown > 0)
            position = OnPath(home, 0.3f * flown + 0.7f * flown * flown);
        else
            position = gathers ? Vector2.Lerp(start, departure, Geometry.Smooth(MathF.Min(time / GatherDuration, 1))) : Drifted(time);
        if (flown >= 1)
        {
            Vanish();
            return true;
        }
        View.Angle += style.Tumbles ? spin * Delta : MathF.Min(14 * Delta, 1) * (24 * MathF.Sin(MathF.PI * flown) - 12 - View.Angle);
        Show(1.15f - 0.65f * Math.Clamp((flown - 0.83f) / 0.17f, 0, 1), style.Tumbles ? TurnedWidth : 1, 1);
        DragStreak(position - before, flown);
        return false;
    }

    /// <summary>
    /// Returns a point on the flight path. It goes up in an arc and down onto the wallet from above, but never leaves the screen.
    /// </summary>
    Vector2 OnPath(Vector2 to, float share)
    {
        var from = departure;
        var lift = MathF.Min(0.18f * layer.Bounds.Height, 175 * Unit);
        var ceiling = 35 * Unit;
        var way = to.X - from.X;
        var first = new Vector2(from.X + 0.35f * way, MathF.Max(from.Y - lift, ceiling));
        var second = new Vector2(to.X - 0.22f * way, MathF.Max(to.Y - 0.6f * lift, ceiling));
        var left = 1 - share;
        return left * left * left * from + 3 * left * left * share * first + 3 * left * share * share * second + share * share * share * to;
    }

    void DragStreak(Vector2 step, float flown)
    {
        streak.Active = flown is > 0.015f and < 0.99f && step != default;
        if (!streak.Active)
            return;
        var length = Math.Clamp(step.Length() / MathF.Max(Delta, 0.001f) * 0.075f, 36 * Unit, 130 * Unit);
        var place = position - Vector2.Normalize(step) * length * 0.42f;
        (streak.Size, streak.Position) = (new(length, 15 * Unit), new(place, 0));
        streak.Angle = MathF.Atan2(step.Y, step.X) / Geometry.Degrees;
    }

    static void DrawStreak(Pen pen, Vector2 size) =>
        pen.Shadow(new Rect(0, 0, size.X, size.Y).Grown(-size.Y * 0.3f), size.Y / 2, size.Y * 0.3f, "#FFC940B3");

    void Show(float scale, float width, float opacity)
    {
        View.Position = new(position, 0);
        View.Scale = new(scale * width, scale, 1);
        View.Opacity = opacity;
    }
}
