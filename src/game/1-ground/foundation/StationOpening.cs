namespace Tollaven;

/// <summary>How far the game has come on its way from the start to an open station.</summary>
public static class StationOpening
{
    /// <summary>Loading has begun.</summary>
    public static bool HasBooted { get; private set; }
    public static bool CoverShown { get; private set; }
    /// <summary>The cover hides a station that is still being built.</summary>
    public static bool PreparingStation { get; private set; }
    public static bool StationReady { get; private set; }
    /// <summary>The station is ready, and its cover has lifted.</summary>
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
