using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The orders of one shop that are on their way. Open windows don't stop them, but fullscreen adverts do.</summary>
/// <param name="keyPrefix">Distinguishes the shops in the saved game.</param>
public sealed class OrderManager(IDropZone zone, string keyPrefix = "") : Component
{
    /// <summary>Boxes of one kind that arrive together.</summary>
    public sealed class Order
    {
        public required string itemName { get; init; }
        public required int quantity { get; init; }
        public required int indexInList { get; init; }
        /// <summary>What the player paid, for a refund if it can't be delivered.</summary>
        public int cents { get; init; }
        /// <summary>Seconds on the clock of the deliveries.</summary>
        public double deliveryAt;

        /// <summary>Null if this version of the game doesn't know the item.</summary>
        public OrderItemData? data => Catalogue.Find(indexInList);
    }

    const float firstOrderTimeInSeconds = 10;
    const double BetweenBoxes = 1; // seconds, so that the previous box is out of the way
    const double ProgressSaveInterval = 5;

    /// <summary>
    /// Stops during a fullscreen advert. Otherwise, a delivery could arrive while the player watches an advert to speed it up.
    /// </summary>
    readonly Clock clock = Game.App.Real.Child();
    readonly string ordersSaveKey = keyPrefix + "Orders", firstDeliveryOrder = keyPrefix + "FirstDeliveryOrder";
    double nextDelivery, nextProgressSave;

    /// <summary>Orders that have not arrived yet, in the order in which they were placed.</summary>
    public List<Order> orders { get; } = [];

    /// <summary>The next order to arrive. Null if nothing is on its way.</summary>
    public Order? nearestOrder => Earliest(after: Now);

    double Now => clock.Now;
    /// <summary>Negative if the order is overdue.</summary>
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

    /// <summary>Adds an order, which arrives after all earlier ones. A new player's first box takes only a few seconds.</summary>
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

    /// <summary>Delivers the next order now. All others arrive earlier by the same time.</summary>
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
        // The order is removed and its box created in a single write, so that a crash can neither lose nor duplicate the box.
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

    // Saves the seconds that are left, because nothing is delivered while the game is closed.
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
