using Tollaven.Engine;

namespace Tollaven.Play;

// Orders on the tablet.
public sealed partial class Shopkeeper
{
    const int EnoughPieces = 18; // for sale, in boxes and ordered, in each of the two shops
    const int FewPieces = 5; // of one product

    static TabletShopUI Tablet => The.Tablet;

    bool OrderWhatRunsLow()
    {
        var fuel = FuelWanted(Cash - (PiecesForSale(atHarbour: false) < FewPieces ? Catalogue.Find("Chips")!.BoxPrice : 0));
        var left = Cash - fuel.Sum(pack => pack.BoxPrice);
        return Buy([.. fuel, .. ProductsWanted(atHarbour: false, left)])
            || HarbourMarket.Orders != null && Buy(ProductsWanted(atHarbour: true, left), atHarbour: true);
    }

    /// <summary>Chooses the biggest packs first, and a little more than fits, because some fuel is sold before the tanker comes.</summary>
    static List<OrderItemData> FuelWanted(float budget)
    {
        List<OrderItemData> wanted = [];
        if (!Fuel.truck.IsTruckAvailableForOrder() || Fuel.currentFuel > 0.35f * Fuel.fuelCapacity)
            return wanted;
        var room = Fuel.fuelCapacity - Fuel.currentFuel;
        foreach (var pack in Catalogue.Items.Where(item => item.isFuel && IsUnlocked(item)).OrderByDescending(item => item.fuelAmount))
        {
            for (; pack.BoxPrice <= budget && room >= 0.6f * pack.fuelAmount; budget -= pack.BoxPrice, room -= pack.fuelAmount)
                wanted.Add(pack);
        }
        return wanted;
    }

    /// <summary>Prefers new products, and only chooses those for which there will be a free board.</summary>
    List<OrderItemData> ProductsWanted(bool atHarbour, float budget)
    {
        var orders = (atHarbour ? HarbourMarket.Orders! : The.Orders.orderManager).orders
            .Select(order => order.data!).Where(item => item.furnitureType == null).ToList();
        var boxes = ActiveSet<ProductBox>.Snapshot([]).FindAll(box => IsAtHarbour(box.Node) == atHarbour && ShelfFor(box) != null);
        var pieces = PiecesForSale(atHarbour) + boxes.Sum(box => box.Count) + orders.Sum(item => item.itemCount);
        List<OrderItemData> wanted = [];
        if (pieces >= EnoughPieces)
            return wanted;

        var coming = orders.Concat(boxes.Select(box => box.data)).ToList();
        var free = Boards(atHarbour).Where(board => board.Count < FewPieces).ToList();
        bool Reserve(OrderItemData item) =>
            free.Where(board => board.CanTake(item)).MaxBy(board => board.Count) is { } board && free.Remove(board);
        coming.ForEach(item => Reserve(item));

        foreach (var item in Catalogue.Items.Where(item => IsUnlocked(item) && !item.NeedsAdvert).Except(coming)
            .OrderByDescending(item => item.levelToOrder * mood.Between(0.6f, 1)))
        {
            var isMissed = Boards(atHarbour).Sum(board => board.data == item ? board.Count : 0) < FewPieces;
            if (pieces >= 2 * EnoughPieces || item.BoxPrice > budget || !isMissed || !Reserve(item))
                continue;
            wanted.Add(item);
            (pieces, budget) = (pieces + item.itemCount, budget - item.BoxPrice);
        }
        return wanted;
    }

    static bool IsUnlocked(OrderItemData item) => item.levelToOrder <= The.Stars.level;

    /// <summary>Orders a box of each of these. False if the list is empty.</summary>
    public bool Buy(List<OrderItemData> wanted, bool atHarbour = false)
    {
        if (wanted.Count == 0)
            return false;
        OnTablet(atHarbour, () =>
        {
            if (The.Orders.orderCartManager.HasOrders && Tablet.Cart.IsActive)
                Click("Clear");
            foreach (var item in wanted)
            {
                for (var i = 0; i < 2 && WayTo(item) is { } next; i++)
                    Click(next.Name);
                ScrollTo(Tablet.Goods.CardOf(item));
                Click(Tablet.Goods.CardOf(item).buyButton.Name);
            }
            Click("BUY");
        });
        return true;

        Button? WayTo(OrderItemData item) => Tablet.HarbourMode == atHarbour
            ? Tablet.NavigationForOnboarding(item)
            : throw new PlayException($"Expected the tablet to offer {item.itemName}.", "It shows the other shop.");
    }

    public void Buy(StationExpansionCatalog.Entry business) => OnTablet(atHarbour: false, () =>
    {
        if (Tablet.ExpandNavigationForOnboarding is { } tab)
            Click(tab.Name);
        for (var card = Array.IndexOf(StationExpansionCatalog.entries, business); card >= 4; card--) // the first four cards are in sight
        {
            Click("Tablet expand arrow right");
            visitor.Wait(1);
        }
        Click("Unlock " + business.id);
    });

    /// <summary>Opens the tablet, does something there and closes it. Does nothing if another window is in the way.</summary>
    void OnTablet(bool atHarbour, Action errand)
    {
        var key = atHarbour ? "H" : "Tab";
        Tap(key);
        visitor.Wait(0.1 + Hesitates);
        if (!The.Orders.orderComputerUI.isOpen)
            return;
        errand();
        Tap(key);
    }

    void ScrollTo(OrderItemUI card)
    {
        const float FadesWithin = 30; // pixels from the list's edge
        var list = Tablet.Goods.Children.OfType<Scroll>().Single();
        for (var notches = 0; notches < 40; notches++)
        {
            var below = card.buyButton.OnScreen.Centre.Y - list.OnScreen.Centre.Y;
            if (MathF.Abs(below) < list.OnScreen.Height / 2 - FadesWithin)
                return;
            visitor.Wheel(list.OnScreen.Centre, -MathF.Sign(below));
        }
    }
}
