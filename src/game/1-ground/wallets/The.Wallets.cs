namespace Tollaven;

public static partial class The
{
    public static CurrencyBaseManager Cash => Game.moneyManager;
    public static CurrencyBaseManager Energy => Game.energyManager;
    public static CurrencyBaseManager Chips => Game.chipManager;
}

public sealed partial class SimulationGameComponents
{
    public CurrencyBaseManager moneyManager = null!, energyManager = null!, chipManager = null!;
}
