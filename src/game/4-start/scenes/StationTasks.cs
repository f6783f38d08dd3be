using Tollaven.Engine;

namespace Tollaven;

/// <summary>The tasks, with their button on the HUD and their window, and the money case at one of its spots.</summary>
static class StationTasks
{
    public static void Build(Station station)
    {
        var (scene, parts) = (station.Scene, station.Parts);
        var tasks = parts.gameTaskManager = scene.Add(new Node("Tasks")).Add(new GameTaskManager());
        var window = scene.Add(new GameTaskCanvasManager(tasks));
        var hud = parts.uiComponents;
        hud.keptClear.Add(hud.taskPlace.Add(new GameTaskCornerPanel(tasks, window.Open)).Pill);

        var spots = station.Plan.Names.Where(id => id.StartsWith("money-case-", StringComparison.Ordinal))
            .Select(station.Plan.Spot).ToList();
        var spot = scene.App.Random("money case").Pick(spots);
        scene.Add(MoneyRV.Make(spot.Place, scene.Add(new MoneyRewardPopupView())));
    }
}
