namespace Tollaven.Play;

/// <summary>Everything that the player owns. Goods, furniture and fuel count from the order until they are sold.</summary>
public readonly record struct Holdings(long Cents, int Tips, double Energy, double Chips, int Goods, int Litres, int Day)
{
    public static Holdings Now => new(
        Money.Cents(The.Cash.currencyAmount),
        The.Station.servicePoint.TipJar.Cents,
        The.Energy.currencyAmount,
        The.Chips.currencyAmount,
        The.Orders.orderManager.orders.Concat(HarbourMarket.Orders?.orders ?? [])
            .Sum(order => order.quantity * order.data!.itemCount)
            + ActiveSet<DeliveredBox>.Snapshot([]).Sum(box => box.Count)
            + StandingFurniture + (The.Station.objectPlacer.Lifted is { } piece ? 1 + GoodsIn(piece.Get<Cabinet>()) : 0)
            + ActiveSet<Cabinet>.Snapshot([]).Sum(GoodsIn)
            + The.Customers.marketCustomers.Concat(HarbourCrews.Active?.shoppers ?? [])
                .Sum(customer => customer.hasPaid ? 0 : customer.goods.Count),
        The.Fuel.truck.load + The.Fuel.currentFuel + (MarinaFuelDock.Active?.UnpaidLitres ?? 0)
            + The.Traffic.Cars.Sum(car => car.isLeaving ? 0 : car.currentFuelAmount),
        The.Day.day);

    public static int StandingFurniture => ActiveSet<Furniture>.Count()
        + ActiveSet<PlacementArea>.Count(area => area is StationPlacementArea { Placed: true });

    static int GoodsIn(Cabinet? cabinet) => cabinet?.shelves.Sum(shelf => shelf.Count) ?? 0;
}
