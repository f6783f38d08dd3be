using static Tollaven.Furnitures.FurnitureTypes;

namespace Tollaven;

/// <summary>Shelves, coolers, tanks and pumps: their crates, where they can go, and how the player places them.</summary>
public sealed class FurnitureArea : Area, IOnTablet
{
    /// <summary>
    /// The pieces that <see cref="Grow"/> adds. Together with the two cabinets from the start, they fill the walls and have a board for
    /// every product.
    /// </summary>
    static readonly Furnitures.FurnitureTypes[] grown =
    [
        Shelf2, Shelf2, Shelf4, Shelf1, Shelf3, Shelf3, Shelf3, Shelf2, Shelf2, Shelf2, Shelf3,
        Furnitures.FurnitureTypes.FuelStorage, Furnitures.FurnitureTypes.FuelStorage, Furnitures.FurnitureTypes.FuelStorage,
    ];

    public override KeyBinding[] Keys =>
    [
        new("give up placing", "Q", "F") { In = "placing" },
        new("sell", "X") { In = "placing" },
    ];

    public override DebugOption[] DebugOptions =>
    [
        new("Furniture", "crate") { Set = DeliverAtOnce },
        new("Furniture", "Furnish_All") { Run = Grow },
    ];

    public TabletEntry[] TabletEntries =>
    [
        new TabletCategory("Furniture", "Equipment and fixtures for your station", "Furniture", 40,
            item => item.furnitureType is Shelf1 or Shelf2 or Shelf3 or Shelf4) { Shown = Shops.Station },
    ];

    public override void Grow()
    {
        using var _ = StationPreferenceBatch.Begin();
        foreach (var type in grown)
        {
            var piece = Furnitures.Make(type);
            var area = PlacementArea.For(type).First();
            if (area.FreeSpots(piece) is [var spot, ..])
                area.Take(piece, spot);
        }
    }

    /// <summary>Delivers a piece at once. The type is a name such as "Shelf2" or "GusPump".</summary>
    public static void DeliverAtOnce(string type)
    {
        var deliveries = The.Orders.orderManager;
        deliveries.PlaceOrder(Catalogue.Find(Enum.Parse<Furnitures.FurnitureTypes>(type, ignoreCase: true)));
        deliveries.orders[^1].deliveryAt = 0;
    }
}
