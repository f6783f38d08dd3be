/*
 * Gives short access to the day cycle and the star manager. Both properties look them up at each
 * call, so the null! fields behind them must be set before anybody asks.
 */
namespace Tollaven;

public static partial class The
{
    public static DayNightCycle Day => Station.dayNightCycle;
    public static StarManager Stars => Game.starManager;
}

public sealed partial class UIComponents
{
    /// <summary>Shows earned stars.</summary>
    public GainExpCanvas expGainingCanvas = null!;
}

public sealed partial class SimulationSceneComponents
{
    public DayNightCycle dayNightCycle = null!;
    public DayStatistics dayStatistics = null!;
    public MusicComponents musicComponents = null!;
}

public sealed partial class SimulationGameComponents
{
    public StarManager starManager = null!;
}
