namespace Tollaven;

/// <summary>A line across the five reels. Row 0 is at the top.</summary>
public sealed record PaylineDefinition(string id, int[] rowPerReel);

/// <summary>The symbols of a machine and its rules. Amounts are in chips.</summary>
/// <param name="symbols">Their order matters: a different one changes which symbols are drawn and what the welcome spins show.</param>
public sealed record SlotMachineConfig(SlotSymbolDefinition[] symbols, PaylineDefinition[] paylines)
{
    const float ReferenceBet = 5000;

    /// <summary>The name under which this machine's jackpots are saved. Each machine has its own.</summary>
    public string jackpotSaveId { get; init; } = "";
    /// <summary>The names of the backdrop's and the frame's picture begin with this word.</summary>
    public string artTheme { get; init; } = "Cozy";

    public int holdAndWinTriggerMinCount { get; init; } = 6;
    public int holdAndWinStartingRespins { get; init; } = 3;
    public int jackpotTierMatchCount { get; init; } = 3;
    /// <summary>How likely a cell stays empty in a respin, compared with the weights of the money symbols.</summary>
    public int respinBlankWeight { get; init; } = 40;
    /// <summary>The share of the bet that two matching neighbours pay if no line wins. 0 if they pay nothing.</summary>
    public float smallPairPayoutMultiplier { get; init; }
    public float fixedMoneyBaseMultiplier { get; init; } = 1;

    // As multiples of the bet, from Mini to Grand.
    public float[] jackpotSeedBetMultipliers { get; init; } = [3, 12, 35, 120];
    public float[] jackpotGrowthPerSpinMultipliers { get; init; } = [0.002f, 0.001f, 0.001f, 0.0005f];
    public float[] jackpotCapBetMultipliers { get; init; } = [6, 20, 70, 250];

    public SlotSymbolDefinition[] SymbolsOf(SlotSymbolTier tier) => Array.FindAll(symbols, symbol => symbol.tier == tier);

    /// <summary>The chips that a coin pays at this bet. 0 for all other symbols.</summary>
    public float FixedMoneyPayout(SlotSymbolDefinition? symbol, float bet) =>
        symbol is { IsMoney: true, IsJackpot: false } ? fixedMoneyBaseMultiplier * bet * (symbol.fixedChipValue / ReferenceBet) : 0;

    /// <summary>Returns 25 lines, chosen evenly from all those that move by at most one row from reel to reel.</summary>
    public static PaylineDefinition[] GenerateStandardPaylines()
    {
        const int Lines = 25;
        var rows = Enumerable.Range(0, SlotGrid.RowCount).ToArray();
        var ways = rows.Select(row => (int[])[row]).ToList();
        while (ways[0].Length < SlotGrid.ReelCount)
            ways = [.. ways.SelectMany(way => rows.Where(row => Math.Abs(row - way[^1]) <= 1).Select(row => (int[])[.. way, row]))];
        var step = (float)ways.Count / Lines;
        return [.. Enumerable.Range(0, Lines).Select(line => new PaylineDefinition($"Line{line + 1:00}", ways[(int)(step * line)]))];
    }
}
