namespace Tollaven;

/// <summary>Everything that the station needs for orders: the tablet, its cart, the deliveries and their cards on the HUD.</summary>
public sealed class OrderComponents : Singleton<OrderComponents>
{
    public OrderManager orderManager = null!;
    public OrderCartManager orderCartManager = null!;
    public OrderDeliveryCanvas orderDeliveryCanvas = null!;
    public FuelOrderDeliveryCanvas fuelOrderDeliveryCanvas = null!;
    public OrderComputerUI orderComputerUI = null!;
}
