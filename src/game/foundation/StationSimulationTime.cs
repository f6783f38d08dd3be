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
