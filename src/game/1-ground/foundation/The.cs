namespace Tollaven;

/// <summary>
/// What always exists at the station. Whatever may not exist is asked for with its own <c>X.Active</c>, which is null then; code that also
/// runs without a station asks so for the registries below. Each area adds its own to all three in its folder.
/// </summary>
public static partial class The
{
    public static SimulationSceneComponents Station => SimulationSceneComponents.Instance;
    public static SimulationGameComponents Game => SimulationGameComponents.Instance;
    public static SoundManager Sound => SoundManager.Instance;
}

/// <summary>Who is who at the station. The scene fills it in while it is built.</summary>
public sealed partial class SimulationSceneComponents : Singleton<SimulationSceneComponents>
{
    public Place place = null!;
}

/// <summary>The game's managers, and the times that everybody keeps to.</summary>
public sealed partial class SimulationGameComponents : Singleton<SimulationGameComponents>
{
    /// <summary>Seconds to set a thing or a box down.</summary>
    public readonly float settingStackTimeInSeconds = 0.3f;
    /// <summary>Seconds for a box to jump into a hand.</summary>
    public readonly float gettingStackTimeInSeconds = 0.3f;
    /// <summary>Seconds for a product to hop onto the counter, and until the counter asks whether it was the last.</summary>
    public readonly float passingProductInPaymentTimeInSeconds = 0.3f;
    public readonly float passingProductInPaymentIntervalTimeInSeconds = 0.35f;
}
