namespace Tollaven;

/// <summary>What a shop as a whole can say about its goods.</summary>
public sealed class MarketStock(bool isAtHarbour)
{
    readonly Predicate<ProductBox> couldFill = box => !box.IsBoxEmpty && HarbourMarket.Serves(box.Node.WorldPosition) == isAtHarbour;

    /// <summary>Where shoppers look for things, the oldest cabinet first.</summary>
    public readonly List<ShelfGeneralManager> shelfGeneralManagers = [];

    public bool IsHaveProduct() => shelfGeneralManagers.Exists(cabinet => cabinet.IsHaveItem);

    public bool IsAnyStocked => shelfGeneralManagers.Exists(cabinet => cabinet.IsStocked);

    public bool AreMarketShelvesEmpty => shelfGeneralManagers.Count > 0 && !IsAnyStocked;

    OrderManager? Orders => isAtHarbour ? HarbourMarket.Orders : The.Orders.orderManager;

    /// <summary>Its shelves are empty, and no box that could fill them is there or on its way.</summary>
    public bool NeedsOrder => AreMarketShelvesEmpty
        && Orders?.orders.Exists(static order => order.data?.itemType > DeliveryItemType.ItemTypes.None) != true
        && ActiveSet<ProductBox>.First(couldFill) == null;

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
