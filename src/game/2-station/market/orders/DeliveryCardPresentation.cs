using Tollaven.Engine;

namespace Tollaven;

/// <summary>The progress of a delivery: a line of text, and a bar with a little truck at its tip.</summary>
public sealed class DeliveryCardPresentation : Element
{
    const float Sliver = 0.025f, FuelSegment = 0.22f;
    const int ArrivingSeconds = 4;

    readonly bool fuel;
    readonly Label status;
    readonly Meter bar = new(Meter.Filler.Blue, onPaper: true);
    readonly IconView routeTruck = new("Truck") { Size = new(30, 26), Pivot = new(0.5f, 0.62f) };
    int duration, lastRemaining;

    public DeliveryCardPresentation(bool fuel) : base("Route")
    {
        this.fuel = fuel;
        status = Add(new Label("", StationUITheme.Hud(16, StationUITheme.HudInk))).Put(0, 0, 206, 24);
        Add(bar).Put(218, 6, 158, 13);
        bar.Add(routeTruck);
    }

    /// <summary>Call this when nothing is on its way, so that the next delivery starts a new bar.</summary>
    public void Forget() => duration = 0;

    public void Show(int remaining)
    {
        if (fuel)
        {
            status.Text = "Fuel for your station";
            var start = (1 - FuelSegment) * (0.5f + 0.5f * (float)Math.Sin(1.6 * App.Real.Now));
            Move(start, start + FuelSegment);
            return;
        }
        if (duration == 0 || remaining > lastRemaining)
            duration = Math.Max(1, remaining);
        lastRemaining = remaining;
        status.Text = remaining < ArrivingSeconds ? "Arriving now!" : "Stock is on the way";
        Move(0, Math.Clamp(1 - (float)remaining / duration, Sliver, 1));
    }

    void Move(float from, float to)
    {
        bar.ShowAtOnce(to, from);
        routeTruck.Anchor = new(to, 0.5f, to, 0.5f);
    }
}
