using System.Numerics;

namespace Tollaven;

/// <summary>What a shop as a whole can say about its goods.</summary>
public sealed class MarketStock(bool isAtHarbour)
{
    readonly List<ProductBox> boxes = [];

    /// <summary>Where shoppers look for things, the oldest cabinet first.</summary>
    public readonly List<ShelfGeneralManager> shelfGeneralManagers = [];

    public bool IsHaveProduct() => shelfGeneralManagers.Exists(cabinet => cabinet.IsHaveItem);

    public bool IsAnyStocked => shelfGeneralManagers.Exists(cabinet => cabinet.IsStocked);

    public bool AreMarketShelvesEmpty => shelfGeneralManagers.Count > 0 && !IsAnyStocked;

    OrderManager? Orders => isAtHarbour ? HarbourMarket.Orders : The.Orders.orderManager;

    StoreSlots? Floor => isAtHarbour ? HarbourMarket.Active?.slots : StoreSlots.Station;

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

    /// <summary>All shelves are empty, and nothing that could fill them is at hand or on its way.</summary>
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

    /// <summary>In the shop or before it. Both shops have their doors in the south, and nobody sees a box behind the building.</summary>
    bool IsAtHand(Vector3 place) => HarbourMarket.Serves(place) == isAtHarbour && !(place.Z > Floor?.space.Most.Z);

    /// <summary>
    /// Chooses for one shopper: every kind there is once, by chance, before any comes a second time. The pieces are his until he clears
    /// their isHaveCustomer.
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
