using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>What was ordered for one shop and is on its way. No window stops the deliveries but an advert.</summary>
/// <param name="keyPrefix">Keeps the shops apart in the saved game.</param>
public sealed class OrderManager(IDropZone zone, string keyPrefix = "") : Component
{
    /// <summary>Boxes of one kind that arrive together.</summary>
    public sealed class Order
    {
        public required string itemName { get; init; }
        public required int quantity { get; init; }
        public required int indexInList { get; init; }
        /// <summary>What was paid for it, to be paid back if it can't come.</summary>
        public int cents { get; init; }
        /// <summary>By the deliveries' own clock.</summary>
        public double deliveryAt;

        /// <summary>Null when this version of the game doesn't know it.</summary>
        public OrderItemData? data => Catalogue.Find(indexInList);
    }

    const float firstOrderTimeInSeconds = 10;
    const double BetweenBoxes = 1; // the one before must be out of the way
    const double ProgressSaveInterval = 5;

    /// <summary>The deliveries' clock. It stands during an advert, which could not bring sooner what came meanwhile.</summary>
    readonly Clock clock = Game.App.Real.Child();
    readonly string ordersSaveKey = keyPrefix + "Orders", firstDeliveryOrder = keyPrefix + "FirstDeliveryOrder";
    double nextDelivery, nextProgressSave;

    /// <summary>The orders that have not arrived, as they were placed.</summary>
    public List<Order> orders { get; } = [];

    /// <summary>The order to count down for; null when nothing is on its way.</summary>
    public Order? nearestOrder => Earliest(after: Now);

    double Now => clock.Now;
    /// <summary>Below zero when it is overdue.</summary>
    public double SecondsUntilDelivery(Order order) => order.deliveryAt - Now;
    public bool HasPendingOrder(OrderItemData data) => orders.Exists(order => order.data == data);

    public int PendingCount(Furnitures.FurnitureTypes type)
    {
        var count = 0;
        foreach (var order in orders)
            count += order.data?.furnitureType == type ? order.quantity : 0;
        return count;
    }

    Order? Earliest(double after = double.NegativeInfinity)
    {
        Order? earliest = null;
        foreach (var order in orders)
        {
            if (order.deliveryAt > after && (earliest == null || order.deliveryAt < earliest.deliveryAt))
                earliest = order;
        }
        return earliest;
    }

    protected override void Started()
    {
        LoadOrders();
        App.Quitting.Add(SaveOrders);
    }

    protected override void Update()
    {
        clock.Paused = Adverts.Fullscreen.Any;
        if (Now >= nextDelivery && Earliest() is { } first && SecondsUntilDelivery(first) <= 0)
            Deliver(first);
        if (orders.Count > 0 && Now >= nextProgressSave)
        {
            WriteOrders();
            StationPreferenceBatch.SaveSoon();
            nextProgressSave = Now + ProgressSaveInterval;
        }
    }

    protected override void Destroyed() => App.Quitting.Remove(SaveOrders);

    /// <summary>The order arrives after all that were placed before. A new player waits only a moment for his first box.</summary>
    public void PlaceOrder(OrderItemData data)
    {
        var due = Now + firstOrderTimeInSeconds;
        if (App.Store.Has(firstDeliveryOrder))
            due = orders.Select(order => order.deliveryAt).Append(Now).Max() + data.deliveryTimeInSeconds;
        using var _ = StationPreferenceBatch.Begin();
        App.Store.Set(firstDeliveryOrder, true);
        orders.Add(new()
        {
            itemName = data.itemName,
            quantity = 1,
            indexInList = data.number,
            cents = Money.Cents(data.BoxPrice),
            deliveryAt = due,
        });
        Deeds.Tell(new GoodsOrdered(data));
        SaveOrders();
    }

    /// <summary>The next delivery is due now, and all others come as much earlier.</summary>
    public void SpeedUpNearestOrderAndSave()
    {
        if (nearestOrder is not { } nearest)
            return;
        var earlier = SecondsUntilDelivery(nearest);
        foreach (var order in orders)
            order.deliveryAt = Math.Max(Now, order.deliveryAt - earlier);
        SaveOrders();
    }

    void Deliver(Order order)
    {
        // Off the list and into the world in one write: it can't get lost in between, nor come twice.
        using var _ = StationPreferenceBatch.Begin();
        nextDelivery = Now + BetweenBoxes;
        orders.Remove(order);
        SaveOrders();
        for (var i = 0; i < order.quantity; i++)
        {
            if (order.data is not { } data || DeliveredBox.Make(data) is not { } box)
            {
                App.Log.Warning($"[OrderManager] Dropping order '{order.itemName}': item index {order.indexInList} is not in the catalog.");
                The.Cash.IncreaseCurrencyAndSave(Money.Dollars(order.cents), "shop_order");
                return;
            }
            zone.Drop(box);
        }
        if (!PlayerVisit.IsVisiting)
            SoundManager.PlayEffect(zone.Arrival);
    }

    void SaveOrders()
    {
        WriteOrders();
        StationPreferenceBatch.Save();
    }

    // What is saved is the time left: while the game is closed, nobody drives.
    void WriteOrders() => App.Store.Set(ordersSaveKey, string.Join(';', orders.Select(order => string.Create(CultureInfo.InvariantCulture,
        $"{order.itemName}|{order.quantity}|{Math.Max(0, SecondsUntilDelivery(order)):R}|{order.indexInList}|{order.cents}"))));

    void LoadOrders()
    {
        foreach (var entry in App.Store.Get(ordersSaveKey, "").Split(';', StringSplitOptions.RemoveEmptyEntries))
        {
            if (entry.Split('|') is [var name, var quantity, var left, var index, .. var rest]
                && int.TryParse(quantity, CultureInfo.InvariantCulture, out var count)
                && int.TryParse(index, CultureInfo.InvariantCulture, out var place)
                && double.TryParse(left, CultureInfo.InvariantCulture, out var seconds) && double.IsFinite(seconds))
                orders.Add(new()
                {
                    itemName = name,
                    quantity = Math.Min(count, OrderCartManager.MostBoxes),
                    indexInList = place,
                    deliveryAt = Now + Math.Max(0, seconds),
                    cents = int.TryParse(rest.FirstOrDefault(), CultureInfo.InvariantCulture, out var paid) ? Math.Max(0, paid) : 0,
                });
            else
                App.Log.Warning($"[OrderManager] Skipping unreadable saved order: {entry}");
        }
    }
}
