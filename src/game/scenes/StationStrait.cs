using Tollaven.Engine;

namespace Tollaven;

/// <summary>The water behind the station, and the fuel dock out on it.</summary>
static class StationStrait
{
    public static void Build(Station station)
    {
        var strait = station.Scene.Add(new Node("Strait"));
        strait.Add(StraitQuayEdge.Make(station.Plan));
        strait.Add(new Fairway());
        strait.Add(new StraitBoatTraffic());
    }
}
