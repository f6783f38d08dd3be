namespace Tollaven;

public enum ThermalLevel { Nominal, Warm, Hot, Critical }

/// <summary>Measures how warm the machine is.</summary>
public interface IHeatSensor
{
    /// <summary>Null if the heat is unknown.</summary>
    ThermalLevel? Read();
}

/// <summary>
/// A fixed heat level, set in the debug panel. Without a level, the heat is unknown. That is the normal case outside Linux, because other
/// systems have no common way to read it.
/// </summary>
public sealed class FixedHeat(ThermalLevel? level = null) : IHeatSensor
{
    public ThermalLevel? Read() => level;
}

/// <summary>The machine's heat and whether it saves power. Both are checked every five seconds.</summary>
public static class DeviceThermal
{
    const double PollSeconds = 5;

    static IHeatSensor sensor = new FixedHeat();
    static double nextPoll;
    static (ThermalLevel Level, bool PowerSave) last;

    public static ThermalLevel Level => Poll().Level;
    public static bool PowerSave => Poll().PowerSave;

    public static void Use(IHeatSensor heat)
    {
        sensor = heat;
        nextPoll = double.MinValue;
    }

    static (ThermalLevel Level, bool PowerSave) Poll()
    {
        if (Game.App.Real.Now < nextPoll)
            return last;
        nextPoll = Game.App.Real.Now + PollSeconds;
        return last = (sensor.Read() ?? ThermalLevel.Nominal, Game.App.SavesPower);
    }
}
