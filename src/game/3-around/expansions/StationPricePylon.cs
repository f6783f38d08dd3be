using Tollaven.Engine;

namespace Tollaven;

/// <summary>The sign by the road. It shows what the station sells and at which prices, on both sides.</summary>
public sealed class StationPricePylon : Component
{
    const float UnitsPerMetre = 200;
    const float RowPitch = 0.56f, TilePitch = 0.5f;
    const double Interval = 0.5;

    /// <summary>A row with a price, or a tile if there is no price. It is shown once the player owns one of its businesses.</summary>
    /// <param name="Features">Ids of the businesses. Without any, the entry is always shown.</param>
    sealed record Entry(string Name, Func<float>? Price, params string[] Features);

    /// <summary>From top to bottom, in the same order as on the model.</summary>
    static readonly Entry[] entries =
    [
        new("Fuel", FuelManager.GetFuelUnitPrice),
        new("Charge", () => EvChargingStation.price, ChargingArea.Id),
        new("Wash", () => CarWash.price, CarWashArea.Id),
        new("Market", null),
        new("Casino", null),
        new("Coffee", null, "coffee_shop"),
        new("Bakery", null, "bakery"),
        new("Clothes", null, "clothing_store"),
        new("Boats", null, "boat_market", "boat_fuel"),
    ];

    /// <summary>The part of the model that shows an entry.</summary>
    /// <param name="Home">The height of the part when all entries above it are shown.</param>
    /// <param name="Texts">The labels with the price, one on each side. Empty for a tile.</param>
    sealed record Plate(Entry Entry, Node Root, float Home, Label[] Texts);

    readonly FarView farView = new();
    Plate[] plates = [];

    protected override void Created()
    {
        Add(farView);
        plates = [.. entries.Select(Prepare)];
        Refresh();
        farView.Join([Node]);
        Node.Every(Interval, Refresh);
    }

    Plate Prepare(Entry entry)
    {
        var root = Node.Part(entry.Name);
        return new(entry, root, root.Position.Y, entry.Price == null ? [] : [Write(0), Write(180)]);

        Label Write(float side) => root.Add(new Node("Side") { Rotation = Geometry.Turn(side) })
            .Add(new Canvas("Price") { UnitsPerMetre = UnitsPerMetre, Size = new(160, 90), Position = new(-0.17f, 0, 0.24f) })
            .Add(new Label("", StationUITheme.Hud(68, StationUITheme.HudInk, Align.Centre)) { Verbatim = true });
    }

    /// <summary>Updates the prices and shows the right entries. If one is hidden, those below it move up.</summary>
    void Refresh()
    {
        var gap = 0f;
        var hasChanged = false;
        foreach (var (entry, root, home, texts) in plates)
        {
            var isShown = entry.Features.Length == 0 || Array.Exists(entry.Features, StationExpansions.IsOwned);
            hasChanged |= isShown != root.Active;
            root.Active = isShown;
            if (root.Position.Y != home + gap)
                root.Position = root.Position with { Y = home + gap };
            foreach (var text in texts)
                text.ShowDollars(entry.Price!());
            if (!root.Active)
                gap += entry.Price == null ? TilePitch : RowPitch;
        }
        if (hasChanged)
            farView.Join([Node]);
    }
}
