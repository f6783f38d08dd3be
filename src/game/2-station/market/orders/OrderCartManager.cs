using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The tablet's cart. Each shop has its own rows. The cart is not saved.</summary>
public sealed class OrderCartManager(OrderManager deliveries) : Component
{
    public const int MostBoxes = 255;

    /// <summary>A row of the cart: one item and its quantity.</summary>
    public sealed class Orders(OrderItemData data)
    {
        public readonly OrderItemData data = data;
        public int count;
        public float Total => data.BoxPrice * count;
    }

    List<Orders> otherShopOrders = [];

    /// <summary>The rows for the shop that is shown, in the order in which they were added.</summary>
    public List<Orders> orders { get; private set; } = [];
    public bool harbour { get; private set; }
    /// <summary>Raised with the row whose quantity changed, or with null when rows were removed.</summary>
    public Signal<Orders?> Changed { get; } = new();

    public double totalPrice { get; private set; }
    public bool HasOrders => orders.Count > 0;
    public int UniqueItemCount => orders.Count;
    public double OnboardingMissingFunds => The.Cash.Missing(totalPrice);
    public bool CanBuy => HasOrders && OnboardingMissingFunds == 0;
    public bool IsAnythingOnItsWay => Queue.orders.Count > 0 || The.Fuel.truck.GetTruckState == Truck.TruckState.OnWay;
    OrderManager Queue => harbour ? HarbourMarket.Orders! : deliveries;

    public bool HasOrderFor(OrderItemData data) => RowOf(data) != null;
    Orders? RowOf(OrderItemData data) => orders.Find(row => row.data == data);

    public void SetHarbour(bool on)
    {
        if (harbour == on)
            return;
        harbour = on;
        (orders, otherShopOrders) = (otherShopOrders, orders);
        FindTotalPrice(null);
    }

    public int CountOf(Furnitures.FurnitureTypes slotType, bool harbourShop = false)
    {
        var count = 0;
        foreach (var row in harbourShop == harbour ? orders : otherShopOrders)
            count += row.data.furnitureType == slotType ? row.count : 0;
        return count;
    }

    /// <summary>
    /// Adds as many as there is room for. A toast appears if there is no room at all, or if the item's limit is exceeded.
    /// </summary>
    public void AddNewOrder(OrderItemData data, int count = 1)
    {
        var room = StationCapacity.Room(data);
        if (room < 1)
        {
            Warn("Every slot for this item is already taken");
            return;
        }
        var wanted = (RowOf(data)?.count ?? 0) + Math.Min(count, room);
        if (wanted > data.limit)
            Warn($"You can not buy this item more than {data.limit}");
        SetCount(data, Math.Min(wanted, data.limit));
    }

    public void DecreaseAnOrderCount(OrderItemData data) => SetCount(data, (RowOf(data)?.count ?? 0) - 1);
    public void RemoveOrder(OrderItemData data) => SetCount(data, 0);

    public void ClearOrders()
    {
        orders.Clear();
        FindTotalPrice(null);
    }

    void SetCount(OrderItemData data, int count)
    {
        var row = RowOf(data);
        if (row == null)
            orders.Add(row = new(data));
        row.count = Math.Min(count, MostBoxes);
        if (count <= 0)
            orders.Remove(row);
        FindTotalPrice(count > 0 ? row : null);
    }

    void FindTotalPrice(Orders? changed)
    {
        totalPrice = (double)orders.Sum(row => (decimal)row.data.BoxPrice * row.count);
        Changed.Raise(changed);
    }

    /// <summary>
    /// Buys everything in the cart. Goods and payment are saved in a single write, so that a power cut can't leave the player with both or
    /// with neither.
    /// </summary>
    public void GiveOrders()
    {
        if (!CanBuy)
            return;
        using var _ = StationPreferenceBatch.Begin();
        // Fuel comes by tanker, one load at a time.
        var fuel = orders.FindAll(row => row.data.isFuel);
        if (fuel.Count > 0 && !SendTruck(fuel))
            fuel.ForEach(row => RemoveOrder(row.data));
        if (!HasOrders)
            return;
        foreach (var row in orders.Except(fuel))
        {
            for (var i = 0; i < row.count; i++)
                (TabletCategory.Fuel.Holds(row.data) ? deliveries : Queue).PlaceOrder(row.data); // tanks and pumps always go to the station
        }
        if (harbour && orders.Exists(row => !TabletCategory.Fuel.Holds(row.data)))
            Deeds.Tell(new HarbourOrdered());
        The.Cash.IncreaseCurrencyAndSave(-totalPrice, "shop_order", showInDayStatistics: true);
        SoundManager.PlayEffect(Sounds.purchase);
        ClearOrders();
    }

    static bool SendTruck(List<Orders> rows)
    {
        var truck = The.Fuel.truck;
        if (!truck.IsTruckAvailableForOrder())
        {
            Warn("You already have a fuel order on the way");
            return false;
        }
        truck.StartFuelOrderTravel(rows);
        Deeds.Tell(new FuelOrdered(rows[0].data));
        return true;
    }

    static void Warn(string text) => The.Toasts.OpenNotification(text, 3, NotificationKind.Warning);
}
