namespace Tollaven;

/// <summary>Matching symbols next to each other on a payline, and the chips that they pay.</summary>
public sealed record PaylineWin(PaylineDefinition payline, string symbolId, int matchCount, float payout, int startReel = 0)
{
    public string paylineId => payline.id;

    public IEnumerable<(int Reel, int Row)> Cells =>
        Enumerable.Range(startReel, matchCount).Select(reel => (reel, payline.rowPerReel[reel]));
}

/// <summary>Finds the wins on a grid's paylines.</summary>
public static class PaylineEvaluator
{
    /// <summary>If a spin wins, it pays at least this many dollars for each chip of its bet. That is twice the bet.</summary>
    const float MinimumCashPerWageredChip = 0.2f;

    const int LeastMatch = 3;

    /// <summary>Returns the wins of a paid spin. Small wins are raised to the minimum, unless hold-and-win follows.</summary>
    public static List<PaylineWin> EvaluatePaidSpin(SlotGrid grid, SlotMachineConfig config, float bet)
    {
        var wins = Evaluate(grid, config, BetPerLine(config, bet));
        var (total, least) = (Total(wins), bet * MinimumCashPerWageredChip * CasinoCashPayout.ChipsPerCash);
        if (total > 0 && total < least && !HoldAndWinController.ShouldTrigger(grid, config))
            Rescale(wins, least);
        return wins;
    }

    public static float BetPerLine(SlotMachineConfig config, float bet) => config.paylines.Length == 0 ? 0 : bet / config.paylines.Length;

    public static List<PaylineWin> Evaluate(SlotGrid grid, SlotMachineConfig config, float betPerLine)
    {
        List<PaylineWin> wins = [];
        var lineSymbols = new SlotSymbolDefinition?[SlotGrid.ReelCount];
        foreach (var line in config.paylines)
        {
            for (var reel = 0; reel < lineSymbols.Length; reel++)
                lineSymbols[reel] = grid.Get(reel, line.rowPerReel[reel]);
            if (FindMatchSymbol(lineSymbols) is not { payoutByMatchCount: var pays } match)
                continue;
            var count = CountConsecutiveMatchOrWild(lineSymbols, match);
            if (count >= LeastMatch)
                wins.Add(new(line, match.id, count, pays[Math.Min(count - LeastMatch, pays.Length - 1)] * betPerLine));
        }
        if (wins.Count == 0 && betPerLine > 0 && FindSmallPair(grid, config, betPerLine) is { } pair)
            wins.Add(pair);
        return wins;
    }

    /// <summary>
    /// Returns the symbol that this line can win with: the first one that isn't wild, or wild if all five are. Null if the line can't win.
    /// </summary>
    static SlotSymbolDefinition? FindMatchSymbol(SlotSymbolDefinition?[] lineSymbols)
    {
        foreach (var symbol in lineSymbols)
        {
            if (symbol is not { IsWild: true })
                return symbol is { IsMoney: false } ? symbol : null;
        }
        return lineSymbols[0];
    }

    static int CountConsecutiveMatchOrWild(SlotSymbolDefinition?[] lineSymbols, SlotSymbolDefinition match)
    {
        var count = 0;
        while (count < lineSymbols.Length && lineSymbols[count] is { } symbol && (symbol.IsWild || symbol.id == match.id))
            count++;
        return count;
    }

    /// <summary>Returns a consolation prize for the first two matching neighbours on any line.</summary>
    static PaylineWin? FindSmallPair(SlotGrid grid, SlotMachineConfig config, float betPerLine)
    {
        if (config.smallPairPayoutMultiplier <= 0 || HoldAndWinController.ShouldTrigger(grid, config))
            return null;
        var payout = MathF.Min(config.smallPairPayoutMultiplier, 1) * (config.paylines.Length * betPerLine);
        foreach (var line in config.paylines)
        {
            for (var reel = 0; reel < SlotGrid.ReelCount - 1; reel++)
            {
                if (grid.Get(reel, line.rowPerReel[reel]) is { IsMoney: false } first &&
                    grid.Get(reel + 1, line.rowPerReel[reel + 1]) is { IsMoney: false } second &&
                    (first.id == second.id || first.IsWild || second.IsWild))
                    return new(line, (first.IsWild ? second : first).id, 2, payout, reel);
            }
        }
        return null;
    }

    public static float Total(List<PaylineWin> wins)
    {
        var total = 0f;
        foreach (var win in wins)
            total += win.payout;
        return total;
    }

    /// <summary>Scales all wins so that they add up to the target. The last one absorbs the rounding.</summary>
    public static void Rescale(List<PaylineWin> wins, float target)
    {
        var (total, given) = (Total(wins), 0f);
        for (var i = 0; i < wins.Count; i++)
        {
            wins[i] = wins[i] with { payout = i < wins.Count - 1 ? target * (wins[i].payout / total) : target - given };
            given += wins[i].payout;
        }
    }
}
