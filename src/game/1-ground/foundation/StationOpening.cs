namespace Tollaven;

/// <summary>Follows the start of the game, until the station is open.</summary>
public static class StationOpening
{
    public static bool HasBooted { get; private set; }
    public static bool CoverShown { get; private set; }
    /// <summary>True while the loading screen hides a station that is still being built.</summary>
    public static bool PreparingStation { get; private set; }
    public static bool StationReady { get; private set; }
    /// <summary>True once the station is ready and the loading screen is gone.</summary>
    public static bool IsOver => StationReady && !PreparingStation;

    public static void Reset() => HasBooted = PreparingStation = StationReady = CoverShown = false;
    public static void Begin()
    {
        HasBooted = true;
        PreparingStation = true;
        StationReady = false;
    }
    public static void MarkCoverShown() => CoverShown = true;
    public static void MarkStationReady() => StationReady = true;
    public static void LiftCover() => PreparingStation = false;
}
