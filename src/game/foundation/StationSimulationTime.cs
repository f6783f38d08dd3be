using Tollaven.Engine;

namespace Tollaven;

/// <summary>The station's clock. It stands still while the player is at the casino.</summary>
public static class StationSimulationTime
{
    /// <summary>Given to the station's scene, so that people, cars, hoses and tweens freeze with it.</summary>
    public static Clock Clock { get; private set; } = null!;

    public static float Now => (float)Clock.Now;
    public static float Delta => Clock.Delta;
    public static Wait Wait(double seconds) => Engine.Wait.Seconds(seconds, Clock);

    public static void Reset() => Clock = Game.App.Game.Child();
}

/// <summary>Stops the station's clock while the player is at the casino or watches an advert: nobody there should lose patience meanwhile.</summary>
public sealed class StationSimulationPause : Component
{
    public static bool IsPaused => CasinoSceneTravel.IsVisiting || AdMediationManager.IsFullscreenAdShowing;

    protected override void Update() => StationSimulationTime.Clock.Paused = IsPaused;
    protected override void Disabled() => StationSimulationTime.Clock.Paused = false;
}
