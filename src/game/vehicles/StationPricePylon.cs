using Tollaven.Engine;

namespace Tollaven;

/// <summary>The sign by the road: what the station sells, at today's prices, readable from both sides.</summary>
public sealed class StationPricePylon : Component
{
    const float UnitsPerMetre = 200;
    const float RowPitch = 0.56f, TilePitch = 0.5f;
    const double Interval = 0.5;

    /// <summary>A price row, or without a price a tile. It shows once one of its expansions is owned, or always if it names none.</summary>
    sealed record Entry(string Name, Func<float>? Price, params string[] Features);

    /// <summary>Top first. Charging and washing get their prices with their lots.</summary>
    static readonly Entry[] entries =
    [
        new("fuel", FuelManager.GetFuelUnitPrice),
        new("charge", () => 0, "ev_charging"),
        new("wash", () => 0, "car_wash"),
        new("market", null),
        new("casino", null),
        new("coffee", null, "coffee_shop"),
        new("boats", null, "boat_market", "boat_fuel"),
    ];

    /// <summary>An entry on one side of the sign, and how high it hangs when all above it show.</summary>
    sealed record Plate(Node Root, float Home, Label? Price);

    Plate[][] plates = [];

    protected override void Created()
    {
        plates = [.. entries.Select(entry => new[] { Prepare(entry, "Front"), Prepare(entry, "Back") })];
        Refresh();
        Node.Every(Interval, Refresh);
    }

    Plate Prepare(Entry entry, string side)
    {
        var root = Node.Find($"{side} {entry.Name}")!;
        var price = entry.Price == null ? null
            : root.Add(new Canvas("Price") { UnitsPerMetre = UnitsPerMetre, Size = new(160, 90), Position = new(-0.17f, 0, 0.02f) })
                .Add(new Label("", StationUITheme.Hud(68, StationUITheme.HudInk, Align.Centre)) { Verbatim = true });
        return new(root, root.Position.Y, price);
    }

    /// <summary>Those below move up where one is missing.</summary>
    void Refresh()
    {
        var gap = 0f;
        for (var i = 0; i < entries.Length; i++)
        {
            var entry = entries[i];
            var isOpen = entry.Features.Length == 0 || Array.Exists(entry.Features, StationExpansions.IsOwned);
            foreach (var (root, home, price) in plates[i])
            {
                root.Active = isOpen;
                if (root.Position.Y != home + gap)
                    root.Position = root.Position with { Y = home + gap };
                price?.Show($"${entry.Price!():0.00}");
            }
            if (!isOpen)
                gap += entry.Price == null ? TilePitch : RowPitch;
        }
    }
}
