using Tollaven.Engine;

namespace Tollaven;

/// <summary>The station's clock and what closes and opens a day.</summary>
static class StationDay
{
    public static void Build(Station station)
    {
        var (scene, parts) = (station.Scene, station.Parts);
        var day = scene.Add(new Node("Day"));
        parts.dayNightCycle = day.Add(new DayNightCycle(parts.uiComponents, scene.Add(new DayChangerScreen())));
        parts.dayStatistics = day.Add(new DayStatistics(parts.dayNightCycle, scene.Add(new DayEndPresentation())));
    }
}
