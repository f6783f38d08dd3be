namespace Tollaven.Play;

/// <summary>All that the player owns. Goods and litres count from the order until somebody has paid for them, wherever they are.</summary>
public readonly record struct Holdings(int Cents, int Tips, int Energy, float Chips, int Goods, int Litres, int Day)
{
    public static Holdings Now => new(
        Money.Cents(The.Cash.money),
        The.Station.servicePoint.TipJar.Cents,
        The.Energy.energy,
        ChipManager.Instance!.currencyAmount,
        OrderComponents.Instance!.orderManager.orders.Sum(order => order.quantity * order.data!.itemCount)
            + ActiveSet<ProductBox>.Snapshot([]).Sum(box => box.items.Count)
            + ActiveSet<Cabinet>.Snapshot([]).Sum(cabinet => cabinet.shelves.Sum(shelf => shelf.Count))
            + CustomerSpawner.Instance!.marketCustomers.Sum(customer => customer.hasPaid ? 0 : customer.goods.Count),
        FuelManager.Instance!.truck.load + FuelManager.Instance.currentFuel
            + CarManager.Instance!.Cars.Sum(car => car.isLeaving ? 0 : car.currentFuelAmount),
        The.Day.day);
}
