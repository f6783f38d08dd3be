namespace Tollaven.Tests;

/// <summary>A test of the market alone: no car finds a pump, so only shoppers bring money and hold up the day's end.</summary>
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
