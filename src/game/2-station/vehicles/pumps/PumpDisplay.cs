using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A pump's screen. It shows the price of a litre and, until the customer leaves, their litres and dollars. The gauge has the colour of
/// the nozzle that the customer needs.
/// </summary>
public sealed class PumpDisplay(FuelDispenser pump) : Component
{
    const float UnitsPerMetre = 400;
    const float GaugeWidth = 300, TagPitch = 155;
    const float IdleOpacity = 0.45f; // opacity of the figures without a customer

    static readonly Finish glass = new(14, new Coat(0, "#0B1F33", "#143A52")), track = new(9, new Coat(0, "#FFFFFF2E"));

    readonly Label litres = Figures(54, Colour.White, Align.Start), amount = Figures(54, "#FFBE3D", Align.End);
    readonly Panel[] gauges = [.. pump.gasPomps.Select(nozzle => new Panel(Pill(nozzle.type)) { Active = false })];
    readonly Label[] tagPrices = [.. pump.gasPomps.Select(_ => Figures(25, Colour.White, Align.Centre))];
    float filled;

    static Label Figures(float size, Colour colour, Align align) =>
        new("", StationUITheme.Hud(size, colour, align) with { EvenDigits = true }) { Verbatim = true };

    static Finish Pill(FuelType type) => new(9, new Coat(0, type.Colour()));

    protected override void Created()
    {
        var canvas = Node.Add(new Canvas("Display") { UnitsPerMetre = UnitsPerMetre, Size = new(332, 148), Position = new(0, 0, 0.004f) });
        canvas.Add(new Panel(glass));
        canvas.Add(litres.Put(16, 6, 120, 62));
        canvas.Add(amount.Put(136, 6, 180, 62));
        canvas.Add(new Panel(track).Put(16, 72, GaugeWidth, 18));
        var tagWidth = GaugeWidth - TagPitch * (gauges.Length - 1);
        for (var i = 0; i < gauges.Length; i++)
        {
            // Each price tag is above its nozzle. Seen from the front, the first nozzle is on the right.
            var (type, left) = (pump.gasPomps[i].type, 16 + TagPitch * (gauges.Length - 1 - i));
            canvas.Add(gauges[i]);
            canvas.Add(new Panel(Pill(type)).Put(left, 102, tagWidth, 34));
            canvas.Add(tagPrices[i].Put(left, 102, tagWidth, 34)).Name = $"{type}TagPrice";
        }
    }

    protected override void Update()
    {
        var now = pump.Reading;
        litres.Show($"{now?.Litres ?? 0} L");
        amount.ShowDollars(Money.Dollars(now?.Bill ?? 0));
        litres.Opacity = amount.Opacity = now == null ? IdleOpacity : 1;

        var share = now is { Need: > 0 } ? MathF.Min((float)now.Value.Litres / now.Value.Need, 1) : 0;
        filled = share < filled ? share : Geometry.Towards(filled, share, (share - filled + 0.02f) * Clock.Delta * 3);
        var price = now is { Litres: > 0 } ? now.Value.UnitPrice : FuelManager.GetFuelUnitPrice();
        for (var i = 0; i < gauges.Length; i++)
        {
            tagPrices[i].ShowDollars(price, "/L");
            gauges[i].Active = now?.Type == pump.gasPomps[i].type;
            if (gauges[i].Active)
                gauges[i].Put(16, 72, Geometry.Lerp(18, GaugeWidth, filled), 18);
        }
    }
}
