using Tollaven.Engine;

namespace Tollaven;

/// <summary>How finely the station is drawn: as the player chose or, until he does, as his machine can afford.</summary>
public static class DeviceQualityTier
{
    const string QualityPreferenceKey = "GraphicQuality";

    /// <summary>Saved by their row.</summary>
    static readonly Quality[] levels = [Quality.Low, Quality.Medium, Quality.High];

    /// <summary>Drivers that draw with the processor, for want of a graphics chip.</summary>
    static readonly string[] noChip = ["llvmpipe", "softpipe", "SwiftShader", "Microsoft Basic", "GDI Generic"];
    /// <summary>Cards with memory of their own, and what keeps up with them.</summary>
    static readonly string[] strongChips = ["GeForce", "RTX", "Quadro", " RX ", "Radeon Pro", "Arc(TM) A", "Arc(TM) B", "Apple M"];

    public static int ChosenLevel => Array.IndexOf(levels, Game.App.Look.Quality);

    /// <summary>Sets the quality that the game starts with.</summary>
    public static void ApplyQualityLevel()
    {
        var level = Game.Store.Get(QualityPreferenceKey, Classify(Game.App.Renderer?.Chip ?? noChip[0]));
        Game.App.Look.Quality = levels[Math.Clamp(level, 0, levels.Length - 1)];
    }

    /// <summary>The level for a machine whose graphics chip has this name.</summary>
    public static int Classify(string gpuName) => ContainsAny(gpuName, noChip) ? 0 : ContainsAny(gpuName, strongChips) ? 2 : 1;

    static bool ContainsAny(string source, string[] values) =>
        values.Any(value => source.Contains(value, StringComparison.OrdinalIgnoreCase));

    /// <summary>The player's choice.</summary>
    public static void ApplyAndSave(int level)
    {
        Game.App.Look.Quality = levels[level];
        Game.Store.Set(QualityPreferenceKey, level);
        StationPreferenceBatch.Save();
    }
}
