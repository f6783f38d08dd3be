using Tollaven.Engine;

namespace Tollaven;

/// <summary>Where the player orders, where it arrives, and where he sets prices.</summary>
static class StationOrders
{
    public static void Build(Station station)
    {
        var (scene, plan, ui) = (station.Scene, station.Plan, station.Parts.uiComponents);
        var hud = (Element)ui.Node;
        var bay = plan.Spot("delivery-spawn");
        var yard = plan.Area("delivery-bay");
        var orders = scene.Add(new Node("Deliveries").At(bay.Place with { Y = yard.Least.Y }, bay.Yaw));
        var components = orders.Add(new OrderComponents());
        components.orderManager = orders.Add(new OrderManager(plan.Item("delivery-spawn").GetProperty("run").GetSingle() - 0.5f));
        components.orderCartManager = orders.Add(new OrderCartManager(components.orderManager));
        hud.Add(new Column("Deliveries") { Content = { new OrderDeliveryCanvas(components.orderManager), new FuelOrderDeliveryCanvas() } }.Put(43, 190, 380, 160));

        components.Add(new ProductSettings(scene.Add(new PricePanel())));
        FuelPriceSettingsEntry.Install(scene.FindDeep("price-board")!);

        var tablet = components.orderComputerUI = scene.Add(new OrderComputerUI(hud, components.orderCartManager));
        var desk = plan.Spot("order-computer");
        scene.Add(OrderComputerEntry.Make(tablet).At(desk.Place, desk.Yaw));
        ui.shop.Opens(() =>
        {
            VeltrixTracking.Button("clicked", "shop", "hud");
            tablet.OpenUI();
        });
    }
}
