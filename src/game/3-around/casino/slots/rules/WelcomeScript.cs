namespace Tollaven;

/// <summary>The symbols of a welcome spin, and wins that add up to the promised payout.</summary>
public sealed record WelcomeScript(SlotGrid Grid, List<PaylineWin> Wins)
{
    /// <summary>
    /// Returns null if the machine has too few symbols that can win. It needs a different one for each reel, and one more.
    /// </summary>
    public static WelcomeScript? Build(SlotMachineConfig config, int round)
    {
        var candidates = config.SymbolsOf(SlotSymbolTier.Character).Where(symbol => symbol.payoutByMatchCount is [_, _, > 0, ..]).ToArray();
        if (candidates.Length <= SlotGrid.ReelCount || config.paylines.Length == 0)
            return null;
        var payout = CasinoWelcomeSpins.Payout(round);
        var grid = new SlotGrid();
        // Prefers a line whose first three cells belong to no other line. So no other line wins at the same time.
        var line = config.paylines.FirstOrDefault(
            one => config.paylines.Count(other => other.rowPerReel.AsSpan(0, 3).SequenceEqual(one.rowPerReel.AsSpan(0, 3))) == 1,
            config.paylines[^1]);
        foreach (var (reel, row) in SlotGrid.Cells)
        {
            var index = payout == 0 ? reel : row == line.rowPerReel[reel] ? 2 * round : 2 * round + 1 + reel;
            grid.Set(reel, row, candidates[index % candidates.Length]);
        }
        var betPerLine = PaylineEvaluator.BetPerLine(config, CasinoWelcomeSpins.Bet);
        var wins = PaylineEvaluator.Evaluate(grid, config, betPerLine);
        PaylineEvaluator.Rescale(wins, payout);
        return wins.Count > 0 == payout > 0 ? new(grid, wins) : null;
    }
}
