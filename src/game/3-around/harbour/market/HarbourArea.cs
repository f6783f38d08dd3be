using static Tollaven.Furnitures.FurnitureTypes;

namespace Tollaven;

/// <summary>The boat market: its shop on the tablet, its deliveries and its stocker.</summary>
public sealed class HarbourArea : Area, IOnTablet
{
    public const string Deliver = "Deliver to the harbour";

    public override KeyBinding[] Keys => [new($"{Deliver} now", "Y"), new($"{Deliver} for a spot", "I")];

    public override DebugOption[] DebugOptions =>
    [
        new("Harbour", "Furnish_Boat_Market") { Run = Furnish },
        new("Harbour", "Call_Crew") { Run = () => HarbourCrews.Instance?.Get<HarbourVisits>()!.Send() },
    ];

    public TabletEntry[] TabletEntries =>
    [
        TabletCategory.HarbourMarket,
        new TabletCategory("Furniture", "Shelves, coolers and self-checkouts for your Boat Market", "Furniture", 40,
            item => item.furnitureType is Shelf1 or Shelf2 or Shelf3 or SelfCheckout) { Shown = Shops.Harbour },
    ];

    public override void Grow()
    {
        Furnish();
        StaffArea.Hire(WorkerData.HarbourStocker.name);
    }

    /// <summary>Every place gets its piece, and every board its goods.</summary>
    static void Furnish()
    {
        StationExpansions.Grant(StationExpansions.BoatMarket);
        using var _ = StationPreferenceBatch.Begin();
        foreach (var type in (Furnitures.FurnitureTypes[])[Shelf2, Shelf3, SelfCheckout, SelfCheckout])
        {
            var piece = Furnitures.Make(type);
            if (PlacementArea.For(type).FirstOrDefault(area => HarbourMarket.Serves(area.space.Centre) && area.FreeSpots(piece).Count > 0)
                is { } place)
                place.Take(piece, place.FreeSpots(piece)[0]);
        }
        MarketArea.FillShelves();
    }
}
