using Tollaven.Engine;

namespace Tollaven;

/// <summary>The station's clock. It stands still while the player is at the casino.</summary>
public static class StationSimulationTime
{
    static Holds holds = new();

    /// <summary>Runs on meanwhile, so that the tanker still gets to the station. It stands only while somebody holds it.</summary>
    public static Clock Road { get; private set; } = null!;
    /// <summary>Given to the station's scene, so that people, cars, hoses and tweens freeze with it.</summary>
    public static Clock Clock { get; private set; } = null!;

    public static float Now => (float)Clock.Now;
    public static float Delta => Clock.Delta;
    public static Wait Wait(double seconds) => Engine.Wait.Seconds(seconds, Clock);

    /// <summary>All of the town stands still until it ends.</summary>
    public static Hold Hold() => holds.Take();

    public static void Reset()
    {
        var road = Road = Game.App.Game.Child();
        Clock = road.Child();
        holds = new(held => road.Paused = held);
    }
}
