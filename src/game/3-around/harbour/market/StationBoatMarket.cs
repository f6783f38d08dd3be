using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Builds the boat market on the quay once it is bought, and adds its button and its deliveries to the HUD.</summary>
static class StationBoatMarket
{
    const float Ceiling = 4.6f;
    const float DoorFront = 4.8f, DoorBack = 2.1f, DoorZoneWidth = 4.76f;
    static readonly MarketDoor.Gear doorGear = new(1.44f, 1 / 3.0, 0.5);
    static readonly Vector3 checkoutBay = new(1.5f, 2.6f, 1.3f);

    public static void Build(Station station) => StationExpansions.WhenOwned(HarbourArea.Id, () => Open(station));

    static void Open(Station station)
    {
        var (scene, plan) = (station.Scene, station.Plan);
        var site = scene.Add(new Node("Boat Market"));
        AddStore(station, site);
        var slots = Furnish(station, site);
        var orders = site.Add(new OrderManager(site.Add(new QuayDrop()), keyPrefix: "Harbour"));
        site.Add(new HarbourMarket(orders, slots));
        site.Add(new HarbourCrews([.. Enumerable.Range(1, 3).Select(number => AddCheckout(plan, site, number))]));
        site.Add(new HarbourVisits(new(plan.Spot("boat-store-back-step").Place, plan.Spot("boat-store-browse").Place,
            plan.Path("boat-crew-way")[1..]), Enumerable.Range(1, 4).Select(number => plan.Spot($"boat-berth-{number}"))));

        scene.Add(Worker.Make(new StockerWorker(HarbourArea.Stocker, plan.Spot("harbour-stocker-duty"),
            WorkerRoomRest.Bench(plan, "harbour-stocker-seat"), HarbourMarket.Ground)));
        AddToHud(station.Parts.uiComponents, orders);
    }

    static void AddStore(Station station, Node site)
    {
        var store = site.Add(station.Plan.Make("boat-store"));
        var inside = station.Plan.Area("boat-store-inside");
        var room = inside with { Most = inside.Most + Vector3.UnitY * Ceiling };
        station.Parts.place.AddRoom("Light in the boat store", room.Grown(0.02f), Vector3.UnitZ, -Vector3.UnitZ);
        EveningLights.LightLamps(store);
        // The sun shines along the roof at such a low angle that the whale's shadow would cover the whole slope.
        store.Part("Whale").Get<MeshView>()!.CastsShadow = false;
        foreach (var (name, outward) in ((string, int)[])[("Street door", -1), ("Water door", 1)])
        {
            var door = store.Part(name);
            var middle = door.WorldPosition + new Vector3(0, 1, outward * (DoorFront - DoorBack) / 2);
            site.Add(MarketDoor.Make(door, Box.Around(middle, new(DoorZoneWidth, 3, DoorFront + DoorBack)), doorGear));
        }
    }

    /// <summary>Adds the shelf and the freezer that come with the market. The walls have room for two more pieces.</summary>
    static StoreSlots Furnish(Station station, Node site)
    {
        var (plan, saved) = (station.Plan, station.Parts.cabinetSaveLoad);
        var snacks = plan.Row("boat-store-snacks");
        Furnitures.AddFixture(station, saved, HarbourMarket.ShelfId, Furnitures.FurnitureTypes.Shelf2,
            piece => snacks.SpotAt(0, piece.Size));
        Furnitures.AddFixture(station, saved, HarbourMarket.FreezerId, Furnitures.FurnitureTypes.Shelf4,
            _ => plan.Spot("boat-store-freezer"));
        return site.Add(new Node("Harbour furniture spots"))
            .Add(new StoreSlots(plan.Area("boat-store-shelves"), snacks, plan.Row("boat-store-drinks")));
    }

    /// <summary>Adds a self-checkout. The first one is open. The others stay hidden until the player places one in their bay.</summary>
    static HarbourCheckout AddCheckout(SitePlan plan, Node site, int number)
    {
        var (entry, id) = ($"self-checkout-{number}", $"harbour_checkout_{number}");
        var spot = plan.Spot(entry);
        var checkout = HarbourCheckout.Make();
        var save = checkout.Add(new StationSave(id, plan.Value(entry, "open").GetBoolean()));
        site.Add(checkout.Node.At(spot.Place, spot.Yaw)).Name = $"Self checkout {number}";
        site.Add(new Node($"Self checkout slot {number}").At(spot.Place)).Add(new StationPlacementArea(
            PlacementArea.AreaTypes.SelfCheckout, Box.Around(spot.Place + Vector3.UnitY * 1.1f, checkoutBay), save, id));
        return checkout;
    }

    static void AddToHud(UIComponents ui, OrderManager orders)
    {
        var card = ui.Node.Part("Deliveries").Add(new OrderDeliveryCanvas(orders, HarbourArea.Deliver, "Boat", "Harbour: "));
        card.Order = 1; // below the card of the station's boxes, above the tanker's
        ui.keptClear.Add(card);

        ui.harbour.Artwork.Add(new Panel(HudSurfaces.NavyButton with { Radius = 16 })).Put(61, -10, 32, 32)
            .Add(new IconView("Anchor") { Margin = 6 });
        ui.harbour.Opens(() =>
        {
            The.Orders.orderComputerUI.OpenHarbourUI();
            Vibrations.Soft();
        });
        ui.Add(new EachFrame(() => ui.harbour.Active = !PlayerVisit.IsInside)); // while it is hidden, the buttons above it fill the gap
        ui.Add(new MarketStockHudWarning(ui.harbour, "Tap HARBOUR to restock", static () => HarbourMarket.Stock.NeedsOrder));
    }
}
