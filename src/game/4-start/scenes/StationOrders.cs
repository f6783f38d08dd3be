using Tollaven.Engine;

namespace Tollaven;

/// <summary>Where the player orders goods, receives them and sets prices.</summary>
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
        var zone = orders.Add(new DeliveryYard(plan.Value("delivery-spawn", "run").GetSingle() - 0.5f));
        components.orderManager = orders.Add(new OrderManager(zone));
        components.orderCartManager = orders.Add(new OrderCartManager(components.orderManager));
        var cards = hud.Add(new Column("Deliveries").Put(43, 190, 420, 330));
        components.orderDeliveryCanvas = cards.Add(new OrderDeliveryCanvas(components.orderManager));
        components.fuelOrderDeliveryCanvas = cards.Add(new FuelOrderDeliveryCanvas());

        components.Add(new ProductSettings(scene.Add(new PricePanel())));
        FuelPriceSettingsEntry.Install(scene.Part("price-board"));

        var device = scene.Add(new TabletShopPresentation(components.orderCartManager, [.. Startup.TabletEntries]));
        var tablet = components.orderComputerUI = orders.Add(new OrderComputerUI(device));
        var desk = plan.Spot("order-computer");
        scene.Add(OrderComputerEntry.Make(tablet).At(desk.Place, desk.Yaw));
        Purchases.Follow(() =>
        {
            ui.cash.Shop = Services.HasStore ? tablet.OpenMoneyPacksUI : null;
            ui.energy.Shop = Services.HasStore ? tablet.OpenEnergyPacksUI : null;
            ui.chips.Shop = Services.HasStore ? tablet.OpenChipPacksUI : () => The.ChipExchange.Open();
        });
        ui.Add(new StationLimitedOffers(ui.offer, ui.Add(new StationVipOffer(ui.vip))));
        ui.shop.Opens(() =>
        {
            tablet.OpenUI();
            Vibrations.Soft();
        });
        ui.shop.Clicked.Add(static () => VeltrixTracking.Button("clicked", "shop", "hud"));
        ui.harbour.Clicked.Add(static () => VeltrixTracking.Button("clicked", "shop", "harbour"));
        ui.harbour.Add(new EachFrame(static () => VeltrixTracking.ButtonVisible("shop", "harbour", true)));
    }
}
