using static Tollaven.Furnitures.FurnitureTypes;
using static Tollaven.StationExpansionCatalog;

namespace Tollaven;

/// <summary>The boat market, with its shop on the tablet and its stocker.</summary>
public sealed class HarbourArea : Area, IBusiness, IOnTablet
{
    public const string Id = "boat_market", Deliver = "Deliver to the harbour";

    public static readonly WorkerData Stocker = new("Worker_HarbourStocker", "harbour_stocker_worker", "Harbour Stocker", 2,
        "worker_harbour_stocker", "Stocks your shelves", "BoxOpen")
    {
        Backdrop = "#D6F0F4",
        Description = "Stocks your quay store from its deliveries.",
        Feature = ("StarWhite", "Shelves every delivery"),
    };

    public Entry Business { get; } = new(Id, "Boat Market", 19, 12000, "Boat crews come ashore to shop at your market on the quay.",
        new("StarWhite", "Marine goods pay best"), new("CheckWhite", "Crews serve themselves"), new("Person", "Hire a harbour stocker"))
    {
        theme = "#0E7496",
        atMarina = true,
        signBand = 0.45f,
        worker = Stocker,
        hiredFlag = "StockerHired",
        lines = new("You can afford a boat market now. Tap the shop button to open your tablet.",
            new("UNLOCK BOAT MARKET", "Tap Unlock to build your boat market on the quay. Boat crews will start coming to shop."),
            new("MEET YOUR HARBOUR STOCKER",
                "Your harbour stocker rests on the bench by the store. Walk up to the stocker and tap the hand button."),
            new("YOUR HARBOUR STOCKER IS FREE",
                "Tap FREE to hire your harbour stocker for this shift. "
                + "The stocker will carry your deliveries in and fill your shelves.")),
    };

    public void Build(Station station) => StationBoatMarket.Build(station);

    public override KeyBinding[] Keys => [new($"{Deliver} now", "Y"), new($"{Deliver} for an advert", "I")];

    public override DebugOption[] DebugOptions =>
    [
        new("Harbour", "Furnish_Boat_Market") { Run = Furnish },
        new("Harbour", "Call_Crew") { Run = () => HarbourCrews.Active?.Get<HarbourVisits>()!.Send() },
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
        StaffArea.Hire(HarbourArea.Stocker.name);
    }

    /// <summary>Places all furniture that the boat market has room for, and fills all shelves.</summary>
    static void Furnish()
    {
        StationExpansions.Grant(HarbourArea.Id);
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
