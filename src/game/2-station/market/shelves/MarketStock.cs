using System.Numerics;

namespace Tollaven;

/// <summary>The goods of one shop: what its shelves hold, and whether something has to be ordered.</summary>
public sealed class MarketStock(bool isAtHarbour)
{
    readonly List<ProductBox> boxes = [];

    /// <summary>The shop's cabinets, the oldest first.</summary>
    public readonly List<ShelfGeneralManager> shelfGeneralManagers = [];

    public bool IsHaveProduct() => shelfGeneralManagers.Exists(cabinet => cabinet.IsHaveItem);

    public bool IsAnyStocked => shelfGeneralManagers.Exists(cabinet => cabinet.IsStocked);

    public bool AreMarketShelvesEmpty => shelfGeneralManagers.Count > 0 && !IsAnyStocked;

    OrderManager? Orders => isAtHarbour ? HarbourMarket.Orders : The.Orders.orderManager;

    StoreSlots? Floor => isAtHarbour ? HarbourMarket.Active?.slots : The.StoreSlots;

    /// <summary>True if this shop has a cabinet for the product.</summary>
    public bool Takes(OrderItemData product)
    {
        foreach (var cabinet in shelfGeneralManagers)
        {
            if (cabinet.Takes(product))
                return true;
        }
        return false;
    }

    /// <summary>True if all shelves are empty, and no box nearby and no order could fill them.</summary>
    public bool NeedsOrder
    {
        get
        {
            if (!AreMarketShelvesEmpty)
                return false;
            foreach (var order in Orders?.orders ?? [])
            {
                if (order.data is { } product && Takes(product))
                    return false;
            }
            foreach (var box in ActiveSet<ProductBox>.Snapshot(boxes))
            {
                if (!box.IsBoxEmpty && Takes(box.data) && IsAtHand(box.Node.WorldPosition))
                    return false;
            }
            return true;
        }
    }

    /// <summary>
    /// True if a box is in this shop or in front of it. Both shops have their doors in the south, and nobody sees a box behind the
    /// building.
    /// </summary>
    bool IsAtHand(Vector3 place) => HarbourMarket.Serves(place) == isAtHarbour && !(place.Z > Floor?.space.Most.Z);

    /// <summary>
    /// Reserves random products for one shopper. Every kind is chosen once before any is chosen a second time. A product stays reserved
    /// until the shopper clears its isHaveCustomer.
    /// </summary>
    public List<DeliveryItemType> GetProducts(int productCount)
    {
        var free = shelfGeneralManagers.SelectMany(cabinet => cabinet.items).Where(item => !item.isHaveCustomer)
            .GroupBy(item => item.itemType).Select(kind => new Queue<DeliveryItemType>(kind)).ToList();
        var chance = Game.App.Random("customers");
        List<DeliveryItemType> chosen = [];
        List<Queue<DeliveryItemType>> open = [];
        while (chosen.Count < productCount)
        {
            if (open.Count == 0)
                open.AddRange(free.Where(kind => kind.Count > 0));
            if (open.Count == 0)
                break;
            var kind = chance.Pick(open);
            open.Remove(kind);
            var item = kind.Dequeue();
            item.isHaveCustomer = true;
            chosen.Add(item);
        }
        return chosen;
    }
}
