using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Stops the station's clock while the player is at the casino, watches an advert, waits for the internet or reads the story. Otherwise
/// customers would lose patience.
/// </summary>
public sealed class StationSimulationPause : Component
{
    public static bool IsPaused =>
        PlayerVisit.IsVisiting || Adverts.Fullscreen.Any || ConnectionWatch.Offline ||
        StoryController.IsPresenting && !StationOpening.PreparingStation;

    protected override void Update() => StationSimulationTime.Clock.Paused = IsPaused;
    protected override void Disabled() => StationSimulationTime.Clock.Paused = false;
}
