namespace Tollaven;

/// <summary>The card that counts down to the next box.</summary>
public sealed class OrderDeliveryCanvas(OrderManager orders)
    : DeliveryCanvas("Deliver", "Truck", energyCost: 1, "Get_delivery_quick_with_ad")
{
    protected override string? ItemName => orders.nearestOrder is { } order ? order.data?.DisplayName ?? order.itemName : null;
    protected override int SecondsLeft => (int)orders.SecondsUntilDelivery(orders.nearestOrder!);
    protected override void SpeedUp() => orders.SpeedUpNearestOrderAndSave();
}
