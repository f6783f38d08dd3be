namespace Tollaven;

public static partial class The
{
    public static SimulationMoneyManager Cash => Game.moneyManager;
    public static EnergyManager Energy => Game.energyManager;
    public static ChipManager Chips => ChipManager.Instance!;
}

public sealed partial class SimulationGameComponents
{
    public SimulationMoneyManager moneyManager = null!;
    public EnergyManager energyManager = null!;
}
