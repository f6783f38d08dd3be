using Tollaven.Engine;

namespace Tollaven;

/// <summary>The hour of the day, the windows that end and begin a day, and the player's level.</summary>
static class StationDay
{
    public static void Build(Station station)
    {
        var (scene, parts, stars) = (station.Scene, station.Parts, station.Game.starManager);
        var ui = parts.uiComponents;
        var day = scene.Add(new Node("Day"));
        parts.dayNightCycle = day.Add(new DayNightCycle(ui, scene.Add(new DayChangerScreen()), scene.Add(new NewDayEnergyUI())));
        parts.musicComponents = day.Add(new MusicComponents(parts.dayNightCycle));
        parts.dayStatistics = day.Add(new DayStatistics(parts.dayNightCycle, scene.Add(new DayEndPresentation())));

        stars.panel = scene.Add(new StarLevelPanel());
        ui.expGainingCanvas = ui.level.Parent!.Add(new GainExpCanvas(stars, ui.level));
    }
}
