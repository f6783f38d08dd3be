namespace Tollaven;

/// <summary>Whether the player is at the casino or on his way. The station stands still meanwhile.</summary>
public static class CasinoSceneTravel
{
    public static bool IsInside { get; set; }
    public static bool IsTravelling { get; private set; }
    public static bool IsVisiting => IsInside || IsTravelling;

    public static void ResetStatics() => IsInside = IsTravelling = false;
}
