using Tollaven.Engine;

namespace Tollaven;

/// <summary>The graphics quality. Until the player chooses one, it depends on how fast the machine is.</summary>
public static class DeviceQualityTier
{
    const string QualityPreferenceKey = "GraphicQuality";

    /// <summary>The saved game has the index, so the order must not change.</summary>
    static readonly Quality[] levels = [Quality.Low, Quality.Medium, Quality.High];

    /// <summary>The class of this machine.</summary>
    public static DeviceTier Current { get; private set; }
    /// <summary>The level in the settings, even while the game draws with a lower one.</summary>
    public static int ChosenLevel { get; private set; }
    public static Quality Chosen => levels[ChosenLevel];
    /// <summary>True while the game draws on Low because the machine is hot.</summary>
    public static bool HeatLow { get; private set; }
    /// <summary>Raised when the player chooses another level.</summary>
    public static Signal QualityChanged { get; } = Game.Signal();

    public static int TargetFrameRate => Game.App.Look.Quality == Quality.High ? 60 : 30;

    /// <summary>Applies the saved level. Called at the start of the game.</summary>
    public static void ApplyQualityLevel()
    {
        Current = DeviceTiers.Classify(Game.App.Machine);
        Apply(Game.Store.Get(QualityPreferenceKey, (int)Current));
    }

    /// <summary>Applies and saves the player's choice.</summary>
    public static void ApplyAndSave(int level)
    {
        Game.Store.Set(QualityPreferenceKey, level);
        StationPreferenceBatch.Save();
        if (level == ChosenLevel)
            return; // applying the same level again would undo the step down for heat
        Apply(level);
        QualityChanged.Raise();
    }

    static void Apply(int level)
    {
        ChosenLevel = Math.Clamp(level, 0, levels.Length - 1);
        SetHeatLow(false);
    }

    public static void SetHeatLow(bool on)
    {
        HeatLow = on;
        Game.App.Look.Quality = on ? Quality.Low : Chosen;
    }
}
