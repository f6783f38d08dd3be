using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public abstract class StaffTest : StationTest
{
    protected static Worker Cashier => Worker.Named(CashierWorker.Data.name)!;
    protected static Worker Stocker => Worker.Named(StockerWorker.Data.name)!;
    protected static Worker Fueler => Worker.Named(FuelWorker.First.name)!;
    protected static List<Worker> Team => ActiveSet<Worker>.Snapshot([]);
    protected static FuelManager Fuel => The.Fuel;

    /// <summary>The value of all goods and fuel that nobody has paid for yet, in cents.</summary>
    protected static int Worth => Holdings.Now.Litres * Money.Cents(FuelManager.GetFuelUnitPrice())
        + The.Orders.orderManager.orders.Concat(HarbourMarket.Orders?.orders ?? [])
            .Sum(order => order.quantity * order.data!.itemCount * Price(order.data))
        + Boxes.Sum(box => box.items.Count * Price(box.data))
        + Cabinets.SelectMany(cabinet => cabinet.shelves).Sum(shelf => shelf.Count > 0 ? shelf.Count * Price(shelf.data!) : 0)
        + The.Customers.marketCustomers.Concat(HarbourCrews.Active?.shoppers ?? [])
            .Sum(customer => customer.hasPaid ? 0 : customer.bill);

    static int Price(OrderItemData product) => Money.Cents(product.unitSalePrice);

    protected static void Order(string item, int count = 1)
    {
        Cart.AddNewOrder(Catalogue.Find(item)!, count);
        Cart.GiveOrders();
    }

    /// <summary>Waits like the player's own method, but also closes the windows about new levels.</summary>
    protected bool Until(Func<bool> happened, double seconds) => Player.Until(() =>
    {
        if (Window == "level_up_reward")
            Player.Tap("Escape");
        return happened();
    }, seconds);

    protected void Await(Worker worker, WorkerState state, double seconds = 150) =>
        Assert.True(Until(() => worker.state == state, seconds), $"{worker.Node.Name} is {worker.state}, and never {state}.");
}
