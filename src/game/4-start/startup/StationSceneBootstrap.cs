using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Waits for the saved traffic, restores the queue at the register, and declares the station ready. A step that fails is logged and
/// skipped.
/// </summary>
public sealed class StationSceneBootstrap : Component
{
    const double TrafficPatience = 5, VisitCheckEvery = 5; // seconds

    protected override void Started() => Run(Open());

    IEnumerator<Wait> Open()
    {
        yield return Wait.Frame;

        // Drivers may be in the queue, so their cars have to be back first.
        var giveUp = App.Real.Now + TrafficPatience;
        while (!The.Traffic.PersistenceReady && App.Real.Now < giveUp)
            yield return Wait.Frame;
        if (!The.Traffic.PersistenceReady)
            App.Log.Error("The saved traffic was not restored in time. The station opens without it.");
        App.Log.Guard("The register's line", The.Station.servicePoint.line.RestoreForStartup);
        yield return Wait.Frame;

        App.Log.Guard("Daily visit", StationTaskProgress.RecordDailyVisit);
        // Many players never close the game, but only their laptop. So the next day's visit may begin at any time.
        Node.Every(VisitCheckEvery, StationTaskProgress.RecordDailyVisit);
        yield return Wait.Frame;
        foreach (var window in Scene.Children.Where(child => child is DayEndPresentation or NewDayEnergyUI))
            App.Log.Guard(window.Name, ((StationWindow)window).BuildUnseen);
        StationOpening.MarkStationReady();
    }
}
