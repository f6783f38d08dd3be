namespace Tollaven;

/// <summary>
/// Says whether the player is visiting a place away from the station. The code that moves them there and back sets these values.
/// </summary>
public static class PlayerVisit
{
    /// <summary>
    /// True from the moment the player is moved to the other place until they are moved back. Both happen behind a curtain.
    /// </summary>
    public static bool IsInside { get; set; }
    public static bool IsTravelling { get; set; }
    /// <summary>True while the player is at the other place, or on the way there or back.</summary>
    public static bool IsVisiting => IsInside || IsTravelling;

    public static void Reset() => IsInside = IsTravelling = false;
}
