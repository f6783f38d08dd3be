using Tollaven.Engine;

namespace Tollaven;

/// <summary>A round of the slot machine. Everything is decided at the moment of the spin, and the screen only shows it.</summary>
public sealed class SlotPaidRound
{
    /// <summary>The state of hold-and-win after one of its respins.</summary>
    public sealed record Respin(SlotGrid grid, List<(int Reel, int Row)> locked, int remaining);

    readonly float[] grownPools, finalPools;
    float[] displayedPools;

    /// <param name="savedPools">The saved jackpots. They are only read here.</param>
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
    /// <summary>The jackpots of this bet after the round, with their keys in the store.</summary>
    public Dictionary<string, float> Pools { get; }

    public float LineWin => PaylineEvaluator.Total(Wins);
    public float TotalWin => LineWin + (Feature?.totalFeatureWin ?? 0);

    /// <summary>The jackpot that the screen shows now. The one in the store would give away how the round ends.</summary>
    public float ShownPool(JackpotTier tier) => displayedPools[(int)tier];
    public void ShowGrownPools() => displayedPools = grownPools;
    public void ShowFinalPools() => displayedPools = finalPools;
}
