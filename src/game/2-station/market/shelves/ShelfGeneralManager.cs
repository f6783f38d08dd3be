using Tollaven.Engine;

namespace Tollaven;

/// <summary>Offers the products of a cabinet to shoppers.</summary>
public sealed class ShelfGeneralManager(Cabinet cabinet) : Component
{
    MarketStock? shop;

    protected override void Enabled()
    {
        var shops = The.Shops;
        (shop = cabinet.IsAtHarbour ? shops.harbour : shops.station).shelfGeneralManagers.Add(this);
    }

    protected override void Disabled() => shop?.shelfGeneralManagers.Remove(this);

    /// <summary>All products, in the order in which shoppers take them: from the top board down, and from the front.</summary>
    public IEnumerable<DeliveryItemType> items
    {
        get
        {
            for (var i = cabinet.shelves.Count - 1; i >= 0; i--)
            {
                foreach (var item in cabinet.shelves[i].Items())
                    yield return item;
            }
        }
    }

    /// <summary>True if an item is left that no shopper has reserved.</summary>
    public bool IsHaveItem => cabinet.shelves.Exists(shelf => shelf.IsHaveItem);
    public bool Takes(OrderItemData product) => cabinet.orderItemDatasForShelves.Contains(product);
    public bool IsStocked => cabinet.shelves.Exists(shelf => shelf.Count > 0);
}
