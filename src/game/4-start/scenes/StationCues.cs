using Tollaven.Engine;

namespace Tollaven;

/// <summary>Everything that calls the player: signs for waiting people, empty shelves and empty tanks.</summary>
static class StationCues
{
    public static void Build(Station station)
    {
        var (ui, scene) = (station.Parts.uiComponents, station.Scene);
        var hud = (Element)ui.Node;
        ui.itemPointer = hud.Add(new ItemPointer());
        hud.Add(new FuelEmptyHudWarning(ui.fuel, ui.shop));
        ui.keptClear.AddRange([ui.day, ui.fuel, ui.level, (Element)hud.Part("Rail"), ui.settings, ui.vip, ui.offer, ui.harbour, ui.shop,
            ui.interact, .. hud.Part("Deliveries").Children.OfType<Element>()]);
        scene.Add(new Node("Cues")).Add(new StationServiceAlerts(hud.Add(new StationServiceAlertIndicator())));
        ui.Add(new MarketStockHudWarning(ui.shop, "Tap SHOP to restock",
            static () => The.Shops.station.NeedsOrder));
    }
}
