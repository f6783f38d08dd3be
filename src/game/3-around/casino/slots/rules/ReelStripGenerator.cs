using Tollaven.Engine;

namespace Tollaven;

/// <summary>Draws the symbols: every cell by itself, whatever its neighbours show.</summary>
public static class ReelStripGenerator
{
    public static SlotGrid Generate(SlotMachineConfig config, Chance chance)
    {
        var grid = new SlotGrid();
        foreach (var (reel, row) in SlotGrid.Cells)
            grid.Set(reel, row, WeightedRandom.Pick(config.symbols, symbol => symbol.reelWeight, chance));
        return grid;
    }

    /// <summary>Every cell that is not locked gets a money symbol or, far more often, nothing.</summary>
    public static void GenerateRespinFill(SlotMachineConfig config, SlotGrid grid, List<(int Reel, int Row)> lockedCells, Chance chance)
    {
        SlotSymbolDefinition?[] candidates = [null, .. config.SymbolsOf(SlotSymbolTier.Money)];
        foreach (var (reel, row) in SlotGrid.Cells.Except(lockedCells))
            grid.Set(reel, row, WeightedRandom.Pick(candidates, symbol => symbol?.reelWeight ?? config.respinBlankWeight, chance));
    }
}
