/*
 * Builds an icon, an amount and a green meter once, then updates the last two together in Show.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows how much fuel is left in the station's tanks.</summary>
public sealed class FuelBlock : HudBlock
{
    readonly Label amount;
    readonly Meter meter;

    public FuelBlock() : base("Fuel", 180, 65, 0)
    {
        Icon("Fuel", 3, 0, 52, 65);
        amount = Text(65, 11, 104, 26, 20, StationUITheme.HudInk);
        meter = Add(new Meter(Meter.Filler.Green)).Put(65, 38, 96, 15);
    }

    public void Show(float units, float capacity)
    {
        Active = true;
        amount.Show($"{units:0}/{capacity:0}");
        // Meter turns a result that isn't finite into 0, so a capacity of 0 gives an empty bar.
        meter.Share = units / capacity;
    }
}
