namespace Tollaven;

public enum ThermalLevel { Nominal, Warm, Hot, Critical }

/// <summary>Knows how warm the machine is.</summary>
public interface IHeatSensor
{
    /// <summary>Null when it can't tell.</summary>
    ThermalLevel? Read();
}

/// <summary>Other systems have no common way to tell their heat: it is unknown, unless the debug panel says otherwise.</summary>
public sealed class ToldHeat(ThermalLevel? level = null) : IHeatSensor
{
    public ThermalLevel? Read() => level;
}

/// <summary>Heat and battery, asked for now and then.</summary>
public static class DeviceThermal
{
    const double PollSeconds = 5;

    static IHeatSensor sensor = new ToldHeat();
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
