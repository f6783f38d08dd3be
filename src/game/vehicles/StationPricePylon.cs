using Tollaven.Engine;

namespace Tollaven;

/// <summary>The sign by the road: what the station sells, at today's prices, readable from both sides.</summary>
public sealed class StationPricePylon : Component
{
    const float UnitsPerMetre = 200;
    const float RowPitch = 0.56f;
    const double Interval = 0.5;

    /// <summary>A row of the sign, top first. Those below move up where one is missing.</summary>
    sealed record Row(Func<bool> IsOpen, Func<float> Price);

    // Charging and washing come with their lots.
    static readonly Row[] rows = [new(() => true, FuelManager.GetFuelUnitPrice), new(() => false, () => 0), new(() => false, () => 0)];

    readonly List<(Node Root, float Home, Label Price, Row Row)> plates = [];

    protected override void Created()
    {
        foreach (var side in (string[])["Front", "Back"])
        {
            for (var i = 0; i < rows.Length; i++)
            {
                var plate = Node.Find($"{side} row {i}")!;
                var painted = plate.Find($"{side} price {i}")!;
                painted.Active = false;
                var canvas = new Canvas("Price") { UnitsPerMetre = UnitsPerMetre, Size = new(150, 80), Position = new(-0.18f, 0, 0.02f) };
                var price = canvas.Add(new Label("", StationUITheme.Hud(60, StationUITheme.HudInk, Align.Centre)) { Verbatim = true });
                plate.Add(canvas);
                plates.Add((plate, plate.Position.Y, price, rows[i]));
            }
        }
        Refresh();
        Node.Every(Interval, Refresh);
    }

    void Refresh()
    {
        var hidden = 0f;
        for (var i = 0; i < plates.Count; i++)
        {
            var (plate, home, price, row) = plates[i];
            if (i % rows.Length == 0)
                hidden = 0;
            plate.Active = row.IsOpen();
            if (!plate.Active)
            {
                hidden += RowPitch;
                continue;
            }
            plate.Position = plate.Position with { Y = home + hidden };
            price.Show($"${row.Price():0.00}");
        }
    }
}
