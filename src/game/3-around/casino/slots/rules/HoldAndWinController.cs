using Tollaven.Engine;

namespace Tollaven;

/// <summary>The win of a hold-and-win feature in chips: the total of its coins, and the jackpots from Mini to Grand.</summary>
public sealed record HoldAndWinResult(float totalCash, List<(JackpotTier Tier, float Amount)> jackpotsWon)
{
    public float totalFeatureWin => jackpotsWon.Aggregate(totalCash, (sum, jackpot) => sum + jackpot.Amount);
}

/// <summary>
/// Plays the hold-and-win feature: money symbols are locked while the other cells spin again. Whenever new ones land, the number of
/// remaining respins is reset.
/// </summary>
public sealed class HoldAndWinController
{
    readonly SlotMachineConfig config;
    readonly JackpotLadder jackpotLadder;

    /// <summary>Copies the grid, so the original doesn't change.</summary>
    public HoldAndWinController(SlotMachineConfig config, JackpotLadder jackpotLadder, SlotGrid triggeringGrid)
    {
        this.config = config;
        this.jackpotLadder = jackpotLadder;
        Grid = triggeringGrid.Copy();
        LockedCells = MoneyCells(Grid);
        RespinsRemaining = config.holdAndWinStartingRespins;
    }

    public SlotGrid Grid { get; }
    /// <summary>In the order in which they were locked.</summary>
    public List<(int Reel, int Row)> LockedCells { get; }
    public int RespinsRemaining { get; private set; }
    public bool IsActive => RespinsRemaining > 0 && LockedCells.Count < SlotGrid.Cells.Length;

    public static bool ShouldTrigger(SlotGrid grid, SlotMachineConfig config) =>
        CountMoneySymbols(grid) >= config.holdAndWinTriggerMinCount;

    public static int CountMoneySymbols(SlotGrid grid) => MoneyCells(grid).Count;

    static List<(int Reel, int Row)> MoneyCells(SlotGrid grid) =>
        [.. SlotGrid.Cells.Where(cell => grid.Get(cell.Reel, cell.Row) is { IsMoney: true })];

    /// <summary>The total value of the coins on a grid, in chips. Jackpot symbols don't count.</summary>
    public static float LockedCash(SlotGrid grid, SlotMachineConfig config, float bet) =>
        SlotGrid.Cells.Sum(cell => config.FixedMoneyPayout(grid.Get(cell.Reel, cell.Row), bet));

    /// <summary>Spins the free cells once. Returns true if another respin follows.</summary>
    public bool StepRespin(Chance chance)
    {
        ReelStripGenerator.GenerateRespinFill(config, Grid, LockedCells, chance);
        var landed = MoneyCells(Grid).Except(LockedCells).ToList();
        LockedCells.AddRange(landed);
        RespinsRemaining = landed.Count > 0 ? config.holdAndWinStartingRespins : RespinsRemaining - 1;
        return IsActive;
    }

    /// <summary>Returns the win, and resets the jackpots that were won.</summary>
    public HoldAndWinResult Resolve(float bet)
    {
        var held = LockedCells.Select(cell => Grid.Get(cell.Reel, cell.Row)!).Where(symbol => symbol.IsJackpot).ToList();
        var won = JackpotLadder.Tiers.Where(tier => held.Count(symbol => symbol.jackpotTier == tier) >= config.jackpotTierMatchCount);
        return new(LockedCash(Grid, config, bet), [.. won.Select(tier => (tier, jackpotLadder.Award(tier, bet)))]);
    }
}
