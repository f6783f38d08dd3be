namespace Tollaven.Play;

sealed class HarbourFacts : IFacts
{
    public Fact[] All =>
    [
        new("boat_sales", _ => HarbourCrews.Active?.Sales ?? 0),
        new("boat_visits", _ => HarbourCrews.Active?.Get<HarbourVisits>()!.Count ?? 0),
        new("ashore", _ => HarbourCrews.Active?.shoppers.Count ?? 0),
        new("boat_line", _ => HarbourCrews.Active?.checkouts.Sum(checkout => checkout.LineLength) ?? 0),
        new("boat_stock", _ => HarbourMarket.Stock.shelfGeneralManagers.Sum(cabinet => cabinet.items.Count())),
        new("boat_orders", _ => string.Join(", ", HarbourMarket.Orders?.orders.Select(order => order.itemName) ?? [])),
    ];
}
