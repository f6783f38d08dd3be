using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>What the player is about to buy. It is forgotten when he leaves the game.</summary>
public sealed class OrderCartManager(OrderManager deliveries) : Component
{
    const int MostBoxes = 255;

    /// <summary>Boxes of one kind.</summary>
    public sealed class Orders(OrderItemData data)
    {
        public readonly OrderItemData data = data;
        public int count;
        public float price => data.BoxPrice;
    }

    /// <summary>In the order they were added.</summary>
    public List<Orders> orders { get; } = [];
    public Signal Changed { get; } = new();

    public bool HasOrders => orders.Count > 0;
    public int UniqueItemCount => orders.Count;
    public float totalPrice => Total(orders);
    public bool CanBuy => HasOrders && SimulationGameComponents.Instance!.moneyManager.money >= totalPrice;

    static float Total(IEnumerable<Orders> rows) => (float)rows.Sum(row => (decimal)row.price * row.count);

    public void AddNewOrder(OrderItemData data, int count = 1)
    {
        var row = orders.Find(row => row.data == data);
        if (row == null)
            orders.Add(row = new(data));
        SetCount(row, row.count + count);
    }

    /// <summary>Without a box left, the row goes.</summary>
    public void SetCount(Orders row, int count)
    {
        row.count = Math.Clamp(count, 0, MostBoxes);
        if (row.count == 0)
            orders.Remove(row);
        Changed.Raise();
    }

    public void ClearOrders()
    {
        orders.Clear();
        Changed.Raise();
    }

    /// <summary>Buys it all. The goods and their price are one write: whenever the power fails, the player has either or.</summary>
    public void GiveOrders()
    {
        if (!CanBuy)
            return;
        using (StationPreferenceBatch.Begin())
        {
            // Fuel comes by tanker, one load at a time.
            var fuel = orders.FindAll(row => row.data.isFuel);
            if (fuel.Count > 0 && !SendTruck(fuel))
                orders.RemoveAll(fuel.Contains);
            foreach (var row in orders.Except(fuel))
            {
                for (var i = 0; i < row.count; i++)
                    deliveries.PlaceOrder(row.data);
            }
            SimulationGameComponents.Instance!.moneyManager.IncreaseMoneyAndWrite(
                -totalPrice, Vector3.Zero, showUI: true, showInDayStatistics: true, "shop_order");
        }
        ClearOrders();
    }

    static bool SendTruck(List<Orders> rows)
    {
        var truck = FuelManager.Instance!.truck;
        if (!truck.IsTruckAvailableForOrder())
        {
            SimulationGameComponents.Instance!.notificationManager.OpenNotification(
                "You already have a fuel order on the way", 3, NotificationManager.NotificationKind.Warning);
            return false;
        }
        truck.StartFuelOrderTravel(rows.Sum(row => row.data.fuelAmount * row.count));
        StationTaskProgress.Record(GameTaskTypes.TaskType.OrderFuel, 1);
        return true;
    }
}
