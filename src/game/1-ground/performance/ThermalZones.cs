using System.Globalization;

namespace Tollaven;

/// <summary>Linux tells how warm each part of a machine is, beside the points at which it slows that part down or shuts all off.</summary>
public sealed class ThermalZones(string folder = "/sys/class/thermal") : IHeatSensor
{
    // In degrees. The last steps come before the system's own.
    const float BeforeSlowing = 5, BeforeTheEnd = 15, Step = 5;
    const float LeastPoint = 30; // lower ones were never set

    Task<ThermalLevel?> asked = Task.FromResult<ThermalLevel?>(null);
    ThermalLevel? last;

    /// <summary>The answer to the question before: some machines need longer for it than a frame may.</summary>
    public ThermalLevel? Read()
    {
        if (!asked.IsCompleted)
            return last;
        last = asked.Result;
        asked = Task.Run(Measure);
        return last;
    }

    /// <summary>The heat of the part that is worst off.</summary>
    public ThermalLevel? Measure()
    {
        try
        {
            return Directory.EnumerateDirectories(folder, "thermal_zone*").Max(LevelOf);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return null; // there is no such folder, or nobody may look into it
        }
    }

    static ThermalLevel? LevelOf(string zone)
    {
        var isLeftToPrograms = Text($"{zone}/policy") == "user_space";
        float? slows = null, ends = null;
        for (var i = 0; Text($"{zone}/trip_point_{i}_type") is { } kind; i++)
        {
            if (Degrees($"{zone}/trip_point_{i}_temp") is not (>= LeastPoint and var point))
                continue;
            if (kind is "hot" or "critical")
                ends = MathF.Min(point, ends ?? point);
            else if (kind == "passive" && !isLeftToPrograms)
                slows = MathF.Max(point, slows ?? point);
        }
        var warm = MathF.Min(slows - BeforeSlowing ?? float.MaxValue, ends - BeforeTheEnd ?? float.MaxValue);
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
            return null; // that part is asleep, or tells nobody
        }
    }
}
