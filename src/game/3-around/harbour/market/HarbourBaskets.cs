using System.Globalization;

namespace Tollaven;

/// <summary>
/// Saves which goods boat crews have taken but not paid for. The crews themselves are not saved, so at the next start these goods are
/// put back onto the shelves.
/// </summary>
public static class HarbourBaskets
{
    const string Key = "HarbourBaskets";

    public static void Save(List<CustomerAI> shoppers)
    {
        var unpaid = shoppers.Where(shopper => !shopper.hasPaid).SelectMany(shopper => shopper.goods);
        Game.Store.Set(Key, string.Join(';', unpaid.Select(each => FormattableString.Invariant($"{each.product.itemType}|{each.cents}"))));
        StationPreferenceBatch.SaveSoon();
    }

    public static void Unpack()
    {
        using var _ = StationPreferenceBatch.Begin();
        foreach (var entry in Game.Store.Get(Key, "").Split(';'))
        {
            if (entry.Split('|') is [var name, var price] && Enum.TryParse<DeliveryItemType.ItemTypes>(name, out var type)
                && Catalogue.Find(type) is { } product && int.TryParse(price, CultureInfo.InvariantCulture, out var cents))
                Return(product, Math.Clamp(cents, 0, Money.Cents(product.maxUnitSalePrice)));
        }
        Game.Store.Delete(Key);
    }

    /// <summary>
    /// Puts an item back onto a board with the same product, or onto an empty one. If there is no room left, the item counts as sold.
    /// </summary>
    public static void Return(OrderItemData product, int cents)
    {
        if (The.Staff.ShelfFor(product, default, static cabinet => cabinet.IsAtHarbour) is { } shelf)
            shelf.PutBack(product);
        else
            CheckoutCounter.Book(cents, HarbourMarket.Ground.Centre, showUI: false, flight: false);
    }
}
