namespace Tollaven.Tests;

/// <summary>The base of tests about the market. All roads are closed, so only shoppers bring money and keep the day from ending.</summary>
public abstract class ShopTest : StationTest
{
    protected ShopTest() => CloseRoads();

    protected static List<CustomerAI> Customers => The.Customers.marketCustomers;
    protected static ServicePointManager Register => The.Station.servicePoint;
    /// <summary>In cents.</summary>
    protected static long Balance => Money.Cents(The.Cash.currencyAmount);

    static void CloseRoads()
    {
        foreach (var road in The.Traffic.Roads)
            road.Node.Active = false;
    }

    protected void Restart(Action end)
    {
        end();
        Player.ComeBack();
        Player.WaitForStation();
        CloseRoads();
    }
}
