using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The rooms that are always bright, and the outdoor lamps that turn on at dusk.</summary>
static class StationLight
{
    const float Margin = 0.02f; // metres, so that the walls are lit, too

    static readonly (string Floor, float Height)[] rooms = [("market-floor", 4), ("staff-room-inside", 3.5f)];

    public static void Build(Station station)
    {
        foreach (var (floor, height) in rooms)
        {
            var area = station.Plan.Area(floor);
            var space = new Box(area.Least, area.Most with { Y = area.Least.Y + height }).Grown(Margin);
            station.Parts.place.AddRoom($"Light in {floor}", space, -Vector3.UnitZ);
        }
        EveningLights.LightLamps(station.Scene);
        foreach (var house in station.Scene.Part("Town").Where(thing => thing.Name.StartsWith("houses", StringComparison.Ordinal)))
            EveningLights.LightWindows(house);
    }
}
