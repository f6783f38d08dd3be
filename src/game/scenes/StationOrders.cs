using Tollaven.Engine;

namespace Tollaven;

/// <summary>Where orders are placed, and where they arrive.</summary>
static class StationOrders
{
    public static void Build(Station station)
    {
        var (scene, plan) = (station.Scene, station.Plan);
        var bay = plan.Spot("delivery-spawn");
        var orders = scene.Add(new Node("Deliveries").At(bay.Place, bay.Yaw));
        var components = orders.Add(new OrderComponents());
        components.orderManager = orders.Add(new OrderManager());
        components.orderCartManager = orders.Add(new OrderCartManager(components.orderManager));

        station.Parts.uiComponents.Node.Add(new OrderDeliveryCanvas(components.orderManager));
    }
}
