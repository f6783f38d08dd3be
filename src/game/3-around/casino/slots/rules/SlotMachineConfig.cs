namespace Tollaven;

/// <summary>A way across the five reels; row 0 is the top.</summary>
public sealed record PaylineDefinition(string id, int[] rowPerReel);

/// <summary>What a machine shows and pays. Amounts are chips.</summary>
/// <param name="symbols">Their order is that of every draw, and of the welcome spins' choice.</param>
public sealed record SlotMachineConfig(SlotSymbolDefinition[] symbols, PaylineDefinition[] paylines)
{
    const float ReferenceBet = 5000;

    /// <summary>Each machine has jackpots of its own, kept under this name.</summary>
    public string jackpotSaveId { get; init; } = "";

    public int holdAndWinTriggerMinCount { get; init; } = 6;
    public int holdAndWinStartingRespins { get; init; } = 3;
    public int jackpotTierMatchCount { get; init; } = 3;
    /// <summary>The weight of an empty cell in a respin, beside the weights of all money symbols.</summary>
    public int respinBlankWeight { get; init; } = 40;
    /// <summary>The share of the bet that two equal neighbours pay when no line does; 0 is off.</summary>
    public float smallPairPayoutMultiplier { get; init; }
    public float fixedMoneyBaseMultiplier { get; init; } = 1;

    // In bets, from Mini to Grand.
    public float[] jackpotSeedBetMultipliers { get; init; } = [3, 12, 35, 120];
    public float[] jackpotGrowthPerSpinMultipliers { get; init; } = [0.002f, 0.001f, 0.001f, 0.0005f];
    public float[] jackpotCapBetMultipliers { get; init; } = [6, 20, 70, 250];

    public SlotSymbolDefinition[] SymbolsOf(SlotSymbolTier tier) => Array.FindAll(symbols, symbol => symbol.tier == tier);

    /// <summary>What a coin pays at this bet. Everything else pays nothing by itself.</summary>
    public float FixedMoneyPayout(SlotSymbolDefinition? symbol, float bet) =>
        symbol is { IsMoney: true, IsJackpot: false } ? fixedMoneyBaseMultiplier * bet * (symbol.fixedChipValue / ReferenceBet) : 0;

    /// <summary>Twenty-five lines, picked evenly from all ways that never skip a row.</summary>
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
