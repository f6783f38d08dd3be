namespace Tollaven;

/// <summary>What a win is called, by how many times the bet it is.</summary>
public static class SlotWinTierLabels
{
    /// <summary>Null for a win that is not worth a word.</summary>
    public static string? GetLabel(float win, float betAmount) => betAmount <= 0 ? null : (win / betAmount) switch
    {
        >= 20 => "MEGA WIN",
        >= 12 => "SUPER WIN",
        >= 8 => "BIG WIN",
        >= 5 => "NICE WIN",
        _ => null,
    };
}
