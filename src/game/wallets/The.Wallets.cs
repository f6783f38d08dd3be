/*
 * Shortcuts that read the balance fields anew at each access; these stay null until assigned.
 */
namespace Tollaven;

public static partial class The
{
    public static Balance Cash => Game.cash;
    public static Balance Energy => Game.energy;
    public static Balance Chips => Game.chips;
}

public sealed partial class SimulationGameComponents
{
    public Balance cash = null!, energy = null!, chips = null!;
}
