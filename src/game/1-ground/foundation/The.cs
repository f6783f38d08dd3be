namespace Tollaven;

/// <summary>
/// Gives access to what always exists once the station is open. For what may not exist, use its own <c>X.Active</c>, which is null
/// then. Code that also runs without a station uses <c>Active</c> of the two registries below. Each area adds its own members to all three.
/// </summary>
public static partial class The
{
    public static SimulationSceneComponents Station => SimulationSceneComponents.Instance;
    public static SimulationGameComponents Game => SimulationGameComponents.Instance;
    public static SoundManager Sound => SoundManager.Instance;
}

/// <summary>The parts of the station's scene that exist only once. The code that builds the scene fills them in.</summary>
public sealed partial class SimulationSceneComponents : Singleton<SimulationSceneComponents>
{
    public Place place = null!;
    public SitePlan plan = null!;
}

/// <summary>The game's managers, and durations that several areas share.</summary>
public sealed partial class SimulationGameComponents : Singleton<SimulationGameComponents>
{
    /// <summary>Seconds to put down an item or a box.</summary>
    public readonly float settingStackTimeInSeconds = 0.3f;
    /// <summary>Seconds for a box to jump into somebody's hands.</summary>
    public readonly float gettingStackTimeInSeconds = 0.3f;
    /// <summary>Seconds for a product to hop onto the counter.</summary>
    public readonly float passingProductInPaymentTimeInSeconds = 0.3f;
    /// <summary>Seconds after the last scan until the counter counts everything as scanned.</summary>
    public readonly float passingProductInPaymentIntervalTimeInSeconds = 0.35f;
}
