/*
 * Polls the pump's current car on each Update and rewrites the labels and the gauge only when
 * litres, bill or wanted litres differ from what was last shown.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A pump's screen: litres and dollars of the car that stands there, until it drives off.</summary>
public sealed class PumpDisplay(Pump pump) : Component
{
    const float UnitsPerMetre = 400;

    readonly Label litres = new("", StationUITheme.Hud(46, Colour.White, Align.End) with { EvenDigits = true }) { Verbatim = true };
    readonly Label amount = new("", StationUITheme.Hud(46, "#FFBE3D", Align.End) with { EvenDigits = true }) { Verbatim = true };
    readonly Meter gauge = new(Meter.Filler.Amber);
    (int, int, int) shown = (-1, 0, 0);

    protected override void Created()
    {
        var canvas = Node.Add(new Canvas("Display") { UnitsPerMetre = UnitsPerMetre, Size = new(296, 100), Position = new(0, 0, 0.004f) });
        canvas.Add(amount.Put(8, 4, 132, 52));
        canvas.Add(litres.Put(140, 4, 146, 52));
        canvas.Add(gauge.Put(14, 70, 268, 18));
    }

    protected override void Update()
    {
        var car = pump.currentCar.Alive();
        var now = (car?.currentFuelAmount ?? 0, car?.BillInCents ?? 0, car?.needFuelAmount ?? 0);
        // With no car all three are 0, which differs from the starting -1, so the first Update
        // fills the empty labels.
        if (now == shown)
            return;
        shown = now;
        litres.Text = $"{now.Item1} L";
        amount.Text = StationCurrencyFormatter.FullCents(now.Item2);
        // 10 of 40 litres give 0.25; with no car the bare division would be 0 / 0, which is NaN.
        gauge.Share = now.Item3 == 0 ? 0 : (float)now.Item1 / now.Item3;
    }
}
