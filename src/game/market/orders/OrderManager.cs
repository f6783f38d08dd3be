using System.Globalization;
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// What was ordered and is on its way. Box after box is let down where this stands and slides off to its right, as far as the yard
/// has room. No window stops the deliveries.
/// </summary>
public sealed class OrderManager(float yardLength) : Component
{
    /// <summary>Boxes of one kind that arrive together.</summary>
    public sealed class Order
    {
        public required string itemName { get; init; }
        public required int quantity { get; init; }
        public required int indexInList { get; init; }
        /// <summary>By the clock that never stands still.</summary>
        public double deliveryAt;

        /// <summary>Null when this version of the game doesn't know it.</summary>
        public OrderItemData? data => Catalogue.Items.ElementAtOrDefault(indexInList);
    }

    const string ordersSaveKey = "Orders";
    const string firstDeliveryOrder = "FirstDeliveryOrder";
    const float firstOrderTimeInSeconds = 10;
    const double BetweenBoxes = 1; // the one before must be out of the way
    const double ProgressSaveInterval = 5;

    static readonly Vector3 gap = new(0.3f, 0, 0.06f); // or a row would look like one long box
    static readonly Vector3 roomOnABox = new(0.9f, 0.36f, 0.55f);
    static readonly float[] lanes = [0, 1.05f, -1.05f];
    const float BoxHeight = 0.42f;
    const float DropHeight = 0.3f, OverEverything = 3;
    const float Grip = 11.7f; // of a carton on asphalt: the square of its speed, for a metre

    double nextDelivery, nextProgressSave;

    /// <summary>Those that have not arrived, in the order they were placed.</summary>
    public List<Order> orders { get; } = [];

    /// <summary>The one to count down for; null when nothing is on its way.</summary>
    public Order? nearestOrder => Earliest(after: Now);

    double Now => App.Real.Now;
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

    /// <summary>It arrives after all that was ordered before. A new player waits only a moment for his first box.</summary>
    public void PlaceOrder(OrderItemData data, int quantity = 1)
    {
        var due = Now + firstOrderTimeInSeconds;
        if (App.Store.Has(firstDeliveryOrder))
            due = orders.Select(order => order.deliveryAt).Append(Now).Max() + data.deliveryTimeInSeconds;
        using var _ = StationPreferenceBatch.Begin();
        App.Store.Set(firstDeliveryOrder, true);
        orders.Add(new()
        {
            itemName = data.itemName,
            quantity = quantity,
            indexInList = Array.IndexOf(Catalogue.Items, data),
            deliveryAt = due,
        });
        StationTaskProgress.Record(GameTaskTypes.TaskType.OrderFromShop, 1);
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
                return;
            }
            var (start, way) = FreeLane(box.Size with { Y = roomOnABox.Y } + gap) ?? (TopOfLowestPile(), 0);
            // Saved where it will get to: should the game end on its way there, it doesn't block the lane for the next ones.
            Scene.Add(box.Node.At(start + Node.Right * way, Node.Rotation.Yaw()));
            box.Save();
            if (Clock.Stands)
                continue; // nothing slides while the station stands still
            box.Node.Position = start;
            box.Get<Body>()!.Velocity = Node.Right * MathF.Sqrt(Grip * way);
        }
        if (!CasinoSceneTravel.IsVisiting)
            SoundManager.PlayEffect(Sounds.orderDeliveredSound);
    }

    /// <summary>Where it slides without a bump, and how far. Null when the yard is full.</summary>
    (Vector3 Start, float Way)? FreeLane(Vector3 room)
    {
        const float Step = 0.1f;
        foreach (var lane in lanes)
        {
            var start = Node.ToWorld(new(0, DropHeight, lane));
            var way = 0f;
            while (way < yardLength && IsFree(start + Node.Right * way, room))
                way += Step;
            if (way > 0)
                return (start, way - Step);
        }
        return null;
    }

    /// <summary>A box that slid over the others would trip, so it is set down on one of them.</summary>
    Vector3 TopOfLowestPile() => ActiveSet<DeliveredBox>.Snapshot([])
        .Where(box => !box.IsCarried && IsInYard(box.Node.WorldPosition))
        .Select(box => box.Node.WorldPosition + Vector3.UnitY * box.Size.Y)
        .Where(top => IsFree(top + Vector3.UnitY * DropHeight, roomOnABox))
        .OrderBy(top => MathF.Round(top.Y / BoxHeight))
        .FirstOrDefault(Node.ToWorld(new(0, OverEverything, 0)));

    bool IsInYard(Vector3 place) =>
        Node.ToLocal(place) is var here && here.X > -1 && here.X < yardLength + 1 && MathF.Abs(here.Z) < lanes.Max() + 0.5f;

    bool IsFree(Vector3 middle, Vector3 room) => App.Physics.InBox(middle, room, Node.Rotation, new Collider[1]) == 0;

    // What is saved is the time left: while the game is closed, nobody drives.

    public void SaveOrders()
    {
        WriteOrders();
        StationPreferenceBatch.Save();
    }

    void WriteOrders() => App.Store.Set(ordersSaveKey, string.Join(';', orders.Select(order => string.Create(CultureInfo.InvariantCulture,
        $"{order.itemName}|{order.quantity}|{Math.Max(0, SecondsUntilDelivery(order)):R}|{order.indexInList}"))));

    void LoadOrders()
    {
        foreach (var entry in App.Store.Get(ordersSaveKey, "").Split(';', StringSplitOptions.RemoveEmptyEntries))
        {
            if (entry.Split('|') is [var name, var quantity, var left, var index, ..]
                && int.TryParse(quantity, CultureInfo.InvariantCulture, out var count)
                && int.TryParse(index, CultureInfo.InvariantCulture, out var place)
                && double.TryParse(left, CultureInfo.InvariantCulture, out var seconds) && double.IsFinite(seconds))
                orders.Add(new()
                {
                    itemName = name,
                    quantity = Math.Min(count, OrderCartManager.MostBoxes),
                    indexInList = place,
                    deliveryAt = Now + Math.Max(0, seconds),
                });
            else
                App.Log.Warning($"[OrderManager] Skipping unreadable saved order: {entry}");
        }
    }
}
