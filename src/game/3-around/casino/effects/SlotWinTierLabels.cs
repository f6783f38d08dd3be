namespace Tollaven;

/// <summary>Gives large wins a name, depending on how many times the bet they pay.</summary>
public static class SlotWinTierLabels
{
    /// <summary>Null if the win is too small for a name.</summary>
    public static string? GetLabel(float win, float betAmount) => betAmount <= 0 ? null : (win / betAmount) switch
    {
        >= 20 => "MEGA WIN",
        >= 12 => "SUPER WIN",
        >= 8 => "BIG WIN",
        >= 5 => "NICE WIN",
        _ => null,
    };
}
