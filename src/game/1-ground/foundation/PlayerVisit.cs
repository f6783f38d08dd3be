namespace Tollaven;

/// <summary>The player's visit to another place than his station. Whoever takes him there and back says how it goes.</summary>
public static class PlayerVisit
{
    /// <summary>From when the player is put there until he is put back, behind a curtain both times.</summary>
    public static bool IsInside { get; set; }
    public static bool IsTravelling { get; set; }
    /// <summary>The player is away, on his way there, or on his way back.</summary>
    public static bool IsVisiting => IsInside || IsTravelling;

    public static void Reset() => IsInside = IsTravelling = false;
}
