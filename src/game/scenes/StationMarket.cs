namespace Tollaven;

/// <summary>What stands in the market, and its door.</summary>
static class StationMarket
{
    public static void Build(Station station)
    {
        var building = station.Scene.FindDeep("market")!;
        station.Scene.Add(MarketDoor.Make(building, station.Plan.Area("market-door-zone")));
    }
}
