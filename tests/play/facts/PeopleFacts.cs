namespace Tollaven.Play;

sealed class PeopleFacts : IFacts
{
    public Fact[] All =>
    [
        new("people", _ => ActiveSet<FakeCustomer>.Count() + The.Customers.marketCustomers.Count),
        new("customers", _ => string.Join(", ", The.Customers.marketCustomers
            .Select(customer =>
                $"{Townspeople.Looks[customer.look]} {customer.task?.GetType().Name.Split("Task")[0]} {customer.goods.Count}"))),
        new("line", _ => The.Station.servicePoint.line.CustomerCount),
        new("jar", _ => Money.Dollars(The.Station.servicePoint.TipJar.Cents)),
    ];
}
