namespace Tollaven;

/// <summary>The symbols on the five reels. Cells can be empty.</summary>
public sealed class SlotGrid
{
    public const int ReelCount = 5, RowCount = 3;

    /// <summary>All cells, reel by reel from the left, and from the top within each reel.</summary>
    public static readonly (int Reel, int Row)[] Cells =
        [.. Enumerable.Range(0, ReelCount * RowCount).Select(cell => (cell / RowCount, cell % RowCount))];

    readonly SlotSymbolDefinition?[] symbols = new SlotSymbolDefinition?[ReelCount * RowCount];

    public SlotSymbolDefinition? Get(int reel, int row) => symbols[reel * RowCount + row];
    public void Set(int reel, int row, SlotSymbolDefinition? symbol) => symbols[reel * RowCount + row] = symbol;

    public SlotGrid Copy()
    {
        var copy = new SlotGrid();
        symbols.CopyTo(copy.symbols, 0);
        return copy;
    }

    /// <summary>Makes a grid of symbols by their ids, in the order of <see cref="Cells"/>. Unknown ids leave their cell empty.</summary>
    public static SlotGrid Of(SlotMachineConfig config, IEnumerable<string> symbolIds)
    {
        var grid = new SlotGrid();
        foreach (var ((reel, row), id) in Cells.Zip(symbolIds))
            grid.Set(reel, row, Array.Find(config.symbols, symbol => symbol.id == id));
        return grid;
    }
}
