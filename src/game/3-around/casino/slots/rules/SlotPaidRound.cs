using Tollaven.Engine;

namespace Tollaven;

/// <summary>A round, decided whole at the moment of the spin. All that follows on the screen only tells of it.</summary>
public sealed class SlotPaidRound
{
    /// <summary>How the feature stands after one of its respins.</summary>
    public sealed record Respin(SlotGrid grid, List<(int Reel, int Row)> locked, int remaining);

    readonly float[] grownPools, finalPools;
    float[] displayedPools;

    /// <param name="savedPools">Only read.</param>
    public SlotPaidRound(SlotGrid grid, SlotMachineConfig config, float bet, JackpotLadder savedPools, Chance chance)
    {
        Grid = grid;
        Bet = bet;
        Wins = PaylineEvaluator.EvaluatePaidSpin(grid, config, bet);
        var staged = savedPools.Stage(bet);
        displayedPools = staged.GetAmounts(bet);
        staged.GrowPools(bet);
        grownPools = staged.GetAmounts(bet);
        if (HoldAndWinController.ShouldTrigger(grid, config))
        {
            var feature = new HoldAndWinController(config, staged, grid);
            do
            {
                feature.StepRespin(chance);
                Respins.Add(new(feature.Grid.Copy(), [.. feature.LockedCells], feature.RespinsRemaining));
            }
            while (feature.IsActive);
            Feature = feature.Resolve(bet);
        }
        Pools = staged.Snapshot(bet);
        finalPools = staged.GetAmounts(bet);
    }

    public SlotGrid Grid { get; }
    public float Bet { get; }
    public List<PaylineWin> Wins { get; }
    public List<Respin> Respins { get; } = [];
    public HoldAndWinResult? Feature { get; }
    /// <summary>The jackpots of this bet after the round, by their keys in the store.</summary>
    public Dictionary<string, float> Pools { get; }

    public float LineWin => PaylineEvaluator.Total(Wins);
    public float TotalWin => LineWin + (Feature?.totalFeatureWin ?? 0);

    /// <summary>The store knows the end already; the display must not give it away.</summary>
    public float ShownPool(JackpotTier tier) => displayedPools[(int)tier];
    public void ShowGrownPools() => displayedPools = grownPools;
    public void ShowFinalPools() => displayedPools = finalPools;
}
