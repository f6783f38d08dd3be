namespace Tollaven.Play;

sealed class HarbourFacts : IFacts
{
    public Fact[] All =>
    [
        new("boat_sales", _ => HarbourMarket.Instance?.Sales ?? 0),
        new("boat_visits", _ => HarbourMarket.Instance?.Get<HarbourVisits>()!.Count ?? 0),
        new("ashore", _ => HarbourMarket.Instance?.shoppers.Count ?? 0),
        new("boat_line", _ => HarbourMarket.Instance?.checkouts.Sum(checkout => checkout.LineLength) ?? 0),
        new("boat_stock", _ => HarbourMarket.Stock.shelfGeneralManagers.Sum(cabinet => cabinet.items.Count())),
        new("boat_orders", _ => string.Join(", ", HarbourMarket.Orders?.orders.Select(order => order.itemName) ?? [])),
    ];
}
