using System.Globalization;

namespace Tollaven;

/// <summary>
/// Reads the heat of a Linux machine. Linux reports the temperature of each part, and the points at which the system slows it down or
/// switches the machine off.
/// </summary>
public sealed class ThermalZones(string folder = "/sys/class/thermal") : IHeatSensor
{
    // In degrees. The game reacts this much earlier than the system.
    const float BeforeSlowdown = 5, BeforeShutdown = 15, Step = 5;
    const float LeastPoint = 30; // a lower value means that the point isn't set

    Task<ThermalLevel?> measurement = Task.FromResult<ThermalLevel?>(null);
    ThermalLevel? last;

    /// <summary>
    /// Returns the previous result and starts the next measurement on another thread, because it can take longer than a frame.
    /// </summary>
    public ThermalLevel? Read()
    {
        if (!measurement.IsCompleted)
            return last;
        last = measurement.Result;
        measurement = Task.Run(Measure);
        return last;
    }

    /// <summary>Returns the level of the hottest part.</summary>
    public ThermalLevel? Measure()
    {
        try
        {
            return Directory.EnumerateDirectories(folder, "thermal_zone*").Max(LevelOf);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return null; // the folder doesn't exist or can't be read
        }
    }

    static ThermalLevel? LevelOf(string zone)
    {
        var isLeftToPrograms = Text($"{zone}/policy") == "user_space";
        float? slowdown = null, shutdown = null;
        for (var i = 0; Text($"{zone}/trip_point_{i}_type") is { } kind; i++)
        {
            if (Degrees($"{zone}/trip_point_{i}_temp") is not (>= LeastPoint and var point))
                continue;
            if (kind is "hot" or "critical")
                shutdown = MathF.Min(point, shutdown ?? point);
            else if (kind == "passive" && !isLeftToPrograms)
                slowdown = MathF.Max(point, slowdown ?? point);
        }
        var warm = MathF.Min(slowdown - BeforeSlowdown ?? float.MaxValue, shutdown - BeforeShutdown ?? float.MaxValue);
        return warm == float.MaxValue || Degrees($"{zone}/temp") is not { } now
            ? null
            : (ThermalLevel)Math.Clamp(1 + MathF.Floor((now - warm) / Step), (int)ThermalLevel.Nominal, (int)ThermalLevel.Critical);
    }

    static float? Degrees(string file) =>
        float.TryParse(Text(file), CultureInfo.InvariantCulture, out var thousandths) ? thousandths / 1000 : null;

    static string? Text(string file)
    {
        try
        {
            return File.Exists(file) ? File.ReadAllText(file).Trim() : null;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return null; // the part is asleep, or its file can't be read
        }
    }
}
