namespace Tollaven;

public static partial class The
{
    public static BuyChipsUI ChipExchange => Game.chipExchange;
}

public sealed partial class SimulationGameComponents
{
    /// <summary>The window that changes cash into chips.</summary>
    public BuyChipsUI chipExchange = null!;
}
