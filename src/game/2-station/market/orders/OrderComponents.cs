namespace Tollaven;

/// <summary>Who takes orders, and who brings them.</summary>
public sealed class OrderComponents : Singleton<OrderComponents>
{
    public OrderManager orderManager = null!;
    public OrderCartManager orderCartManager = null!;
    public OrderDeliveryCanvas orderDeliveryCanvas = null!;
    public FuelOrderDeliveryCanvas fuelOrderDeliveryCanvas = null!;
    public OrderComputerUI orderComputerUI = null!;
}
