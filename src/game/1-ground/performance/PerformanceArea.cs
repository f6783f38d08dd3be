using Tollaven.Engine;

namespace Tollaven;

/// <summary>How finely and how often the game is drawn on this machine.</summary>
public sealed class PerformanceArea : Area
{
    public override DebugOption[] DebugOptions =>
    [
        new("Performance", "quality")
        {
            Value = () => Game.App.Look.Quality.Name,
            SetNumber = level => DeviceQualityTier.ApplyAndSave((int)level),
        },
        new("Performance", "heat")
        {
            Value = () => DeviceThermal.Level,
            Set = level => DeviceThermal.Use(new ToldHeat(Enum.TryParse<ThermalLevel>(level, true, out var told) ? told : null)),
        },
        new("Performance", "Performance_FrameRate") { Title = "Frame rate", Value = () => AdaptiveFrameBudget.Active?.DebugState },
        new("Performance", "Performance_HeatQuality")
        {
            Title = "Quality under heat",
            Value = () => AdaptiveFrameBudget.Active?.HeatQualityState,
        },
    ];

    public override void Reset()
    {
        // A script's pictures are the same on a hot machine.
        DeviceThermal.Use(OperatingSystem.IsLinux() && !Game.App.IsScripted ? new ThermalZones() : new ToldHeat());
        DeviceQualityTier.ApplyQualityLevel();
    }

    public override void Start(Scene lasting) => lasting.Add(new Node(nameof(AdaptiveFrameBudget))).Add(new AdaptiveFrameBudget());
}
