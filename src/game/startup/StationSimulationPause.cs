using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Stops the station's clock while the player is at the casino or watches an advert: nobody there should lose patience meanwhile.
/// </summary>
public sealed class StationSimulationPause : Component
{
    public static bool IsPaused => CasinoSceneTravel.IsVisiting || AdMediationManager.IsFullscreenAdShowing;

    protected override void Update() => StationSimulationTime.Clock.Paused = IsPaused;
    protected override void Disabled() => StationSimulationTime.Clock.Paused = false;
}
