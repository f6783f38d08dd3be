using Tollaven.Engine;

namespace Tollaven;

/// <summary>The roads, the pumps beside them and where the fuel comes from.</summary>
static class StationForecourt
{
    static readonly string[] fuelRoads = ["fuel-road-1"];

    public static void Build(Station station)
    {
        var (scene, plan) = (station.Scene, station.Plan);
        var traffic = scene.Add(new Node("Traffic"));
        List<Road> roads = [];
        foreach (var id in (string[])["street-west", "street-east", "tanker-road", .. fuelRoads])
            roads.Add(traffic.Add(new Node(id)).Add(new Road(plan, id) { isFuelPath = fuelRoads.Contains(id) }));
        Crossing.Find(roads);
        traffic.Add(new CarManager(roads, [roads[0], roads[1]], traffic.Add(new TrafficRules())));
    }
}
