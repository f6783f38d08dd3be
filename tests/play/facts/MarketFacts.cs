namespace Tollaven.Play;

sealed class MarketFacts : IFacts
{
    public Fact[] All =>
    [
        new("hands", visitor => visitor.Player.BoxInHand is { } box ? $"{box.Count} {box.data.itemName}" : ""),
        new("stock", _ => string.Join(", ", ActiveSet<Cabinet>.Snapshot([]).SelectMany(cabinet => cabinet.shelves)
            .Where(shelf => shelf.Count > 0).Select(shelf => $"{shelf.Count} {shelf.data!.itemName}"))),
        new("boxes", _ => string.Join(", ", ActiveSet<ProductBox>.Snapshot([]).Select(box => $"{box.items.Count} {box.data.itemName}"))),
        new("orders", _ => string.Join(", ", The.Orders.orderManager.orders.Select(order => order.itemName))),
        new("cart", _ => string.Join(", ", The.Orders.orderCartManager.orders
            .Select(order => $"{order.count} {order.data.itemName}"))),
        new("prices", _ => string.Join(", ", Catalogue.Items.Where(item => item.unitSalePrice != item.marketPrice)
            .Select(item => $"{item.itemName} {StationCurrencyFormatter.Full(item.unitSalePrice)}"))),
    ];
}
