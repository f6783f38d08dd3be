namespace Tollaven;

/// <summary>The card that counts down to the next box.</summary>
/// <param name="what">Name of the card. The names of its keys begin with it.</param>
/// <param name="caption">Text before the name of the item.</param>
public sealed class OrderDeliveryCanvas(OrderManager orders, string what = "Deliver", string icon = "Truck", string caption = "")
    : DeliveryCanvas(what, icon, energyCost: 1, "Get_delivery_quick_with_ad")
{
    (OrderManager.Order? Order, string? Name) shown;

    protected override string? ItemName
    {
        get
        {
            if (orders.nearestOrder is var order && order != shown.Order)
                shown = (order, order == null ? null : caption + order.itemName);
            return shown.Name;
        }
    }

    protected override int SecondsLeft => (int)orders.SecondsUntilDelivery(orders.nearestOrder!);
    protected override void SpeedUp() => orders.SpeedUpNearestOrderAndSave();
}
