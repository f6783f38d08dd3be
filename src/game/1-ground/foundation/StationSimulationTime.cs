using Tollaven.Engine;

namespace Tollaven;

/// <summary>The station's clock. It is paused while the player can't look after the station, for example at the casino.</summary>
public static class StationSimulationTime
{
    static Holds holds = new();

    /// <summary>
    /// Keeps running while <see cref="Clock"/> is paused, so that the tanker still arrives. Only <see cref="Hold"/> pauses it.
    /// </summary>
    public static Clock Road { get; private set; } = null!;
    /// <summary>The clock of the station's scene. People, cars, hoses and tweens stop with it.</summary>
    public static Clock Clock { get; private set; } = null!;

    public static float Now => (float)Clock.Now;
    public static float Delta => Clock.Delta;
    public static Wait Wait(double seconds) => Engine.Wait.Seconds(seconds, Clock);

    /// <summary>Pauses the whole town, with both clocks.</summary>
    public static Hold Hold() => holds.Take();

    public static void Reset()
    {
        var road = Road = Game.App.Game.Child();
        Clock = road.Child();
        holds = new(held => road.Paused = held);
    }
}
