using Tollaven.Engine;

namespace Tollaven;

/// <summary>What stands in the market, and its door.</summary>
static class StationMarket
{
    public static void Build(Station station)
    {
        var building = station.Scene.FindDeep("market")!;
        station.Scene.Add(MarketDoor.Make(building, station.Plan.Area("market-door-zone")));

        Put(station, "register", station.Plan.Spot("register") with { Place = station.Plan.Area("register-counter").Centre with { Y = 0.42f } });
        Put(station, "order_computer", station.Plan.Spot("order-computer"));
        Put(station, "shelf_snacks", new(new(-0.9f, 0.42f, 1.41f), 180));
        Put(station, "starter_cooler", new(new(2f, 0.42f, 1.37f), 180));
    }

    static void Put(Station station, string model, Spot spot) =>
        station.Scene.Add(Props.Make(model, Layers.Interactable).At(spot.Place, spot.Yaw));
}
