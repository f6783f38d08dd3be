using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Waits for the saved traffic, puts those who stood in line back there, and declares the station ready. A step that fails is logged and
/// left behind.
/// </summary>
public sealed class StationSceneBootstrap : Component
{
    const double TrafficPatience = 5;

    bool visitTracking;

    protected override void Enabled() => App.PauseChanged.Add(OnPause);
    protected override void Disabled() => App.PauseChanged.Remove(OnPause);
    protected override void Started() => Run(Open());

    IEnumerator<Wait> Open()
    {
        yield return Wait.Frame;

        // Drivers stand in the line, so their cars come back first.
        var giveUp = App.Real.Now + TrafficPatience;
        while (!The.Traffic.PersistenceReady && App.Real.Now < giveUp)
            yield return Wait.Frame;
        if (!The.Traffic.PersistenceReady)
            App.Log.Error("The saved traffic did not come back and is left behind.");
        App.Log.Guard("The register's line", The.Station.servicePoint.line.RestoreForStartup);
        yield return Wait.Frame;

        App.Log.Guard("Daily visit", StationTaskProgress.RecordDailyVisit);
        visitTracking = true;
        yield return Wait.Frame;
        foreach (var window in Scene.Children.Where(child => child is DayEndPresentation or NewDayEnergyUI))
            App.Log.Guard(window.Name, ((StationWindow)window).BuildUnseen);
        StationOpening.MarkStationReady();
    }

    // A game that was minimised over night is visited again in the morning.
    void OnPause(bool paused)
    {
        if (!paused && visitTracking)
            StationTaskProgress.RecordDailyVisit();
    }
}
