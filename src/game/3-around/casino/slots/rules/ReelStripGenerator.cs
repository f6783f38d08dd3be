using Tollaven.Engine;

namespace Tollaven;

/// <summary>Draws random symbols. Each cell is independent of the others.</summary>
public static class ReelStripGenerator
{
    public static SlotGrid Generate(SlotMachineConfig config, Chance chance)
    {
        var grid = new SlotGrid();
        foreach (var (reel, row) in SlotGrid.Cells)
            grid.Set(reel, row, WeightedRandom.Pick(config.symbols, symbol => symbol.reelWeight, chance));
        return grid;
    }

    /// <summary>Draws a money symbol for each cell that isn't locked or, far more often, leaves it empty.</summary>
    public static void GenerateRespinFill(SlotMachineConfig config, SlotGrid grid, List<(int Reel, int Row)> lockedCells, Chance chance)
    {
        SlotSymbolDefinition?[] candidates = [null, .. config.SymbolsOf(SlotSymbolTier.Money)];
        foreach (var (reel, row) in SlotGrid.Cells.Except(lockedCells))
            grid.Set(reel, row, WeightedRandom.Pick(candidates, symbol => symbol?.reelWeight ?? config.respinBlankWeight, chance));
    }
}
