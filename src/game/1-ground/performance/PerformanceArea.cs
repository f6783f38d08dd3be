using Tollaven.Engine;

namespace Tollaven;

/// <summary>Adapts graphics quality and frame rate to the machine.</summary>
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
            Set = level => DeviceThermal.Use(new FixedHeat(Enum.TryParse<ThermalLevel>(level, true, out var known) ? known : null)),
        },
        new("Performance", "Performance_FrameRate") { Title = "Frame rate", Value = () => The.FrameBudget.DebugState },
        new("Performance", "Performance_HeatQuality")
        {
            Title = "Quality under heat",
            Value = () => The.FrameBudget.HeatQualityState,
        },
    ];

    public override void Reset()
    {
        // Scripts ignore the heat, so that they take the same pictures on a hot machine.
        DeviceThermal.Use(OperatingSystem.IsLinux() && !Game.App.IsScripted ? new ThermalZones() : new FixedHeat());
        DeviceQualityTier.ApplyQualityLevel();
    }

    public override void Start(Scene lasting) => lasting.Add(new Node(nameof(AdaptiveFrameBudget))).Add(new AdaptiveFrameBudget());
}
