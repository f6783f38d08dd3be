namespace Tollaven;

public static partial class The
{
    public static BuyChipsUI ChipExchange => Game.chipExchange;
}

public sealed partial class SimulationGameComponents
{
    /// <summary>Where chips are had for cash.</summary>
    public BuyChipsUI chipExchange = null!;
}
