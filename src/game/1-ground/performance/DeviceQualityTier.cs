using Tollaven.Engine;

namespace Tollaven;

/// <summary>How finely the station is drawn: as the player chose or, until he does, as his machine can afford.</summary>
public static class DeviceQualityTier
{
    const string QualityPreferenceKey = "GraphicQuality";

    /// <summary>Saved by their row.</summary>
    static readonly Quality[] levels = [Quality.Low, Quality.Medium, Quality.High];

    /// <summary>What the machine was found to be.</summary>
    public static DeviceTier Current { get; private set; }
    /// <summary>What the settings show, also while less is drawn.</summary>
    public static int ChosenLevel { get; private set; }
    public static Quality Chosen => levels[ChosenLevel];
    /// <summary>Drawn on Low for a while, because the machine is hot.</summary>
    public static bool HeatLow { get; private set; }
    /// <summary>The player chose another level.</summary>
    public static Signal QualityChanged { get; } = Game.Signal();

    public static int TargetFrameRate => Game.App.Look.Quality == Quality.High ? 60 : 30;

    /// <summary>Draws as the saved level says, from the start on.</summary>
    public static void ApplyQualityLevel()
    {
        Current = DeviceTiers.Classify(Game.App.Machine);
        Apply(Game.Store.Get(QualityPreferenceKey, (int)Current));
    }

    /// <summary>Draws and saves what the player chose.</summary>
    public static void ApplyAndSave(int level)
    {
        Apply(level);
        Game.Store.Set(QualityPreferenceKey, ChosenLevel);
        StationPreferenceBatch.Save();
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
