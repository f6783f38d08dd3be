using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Base class of tests in which the player owns the boat market, has enough cash and has unlocked all its goods.</summary>
public abstract class BoatMarketTest : StaffTest
{
    protected BoatMarketTest()
    {
        Debug("level", "23");
        AddCash(20000);
        StationExpansions.Grant(HarbourArea.Id);
        Until(() => false, 1);
        Assert.Equal("", Window);
    }

    protected static HarbourCrews Market => HarbourCrews.Active!;
    protected static Worker HarbourStocker => Worker.Named(HarbourArea.Stocker.name)!;
    protected static Cabinet Shelf => Cabinets.Single(cabinet => cabinet.id == HarbourMarket.ShelfId);
    protected static int Stock => HarbourMarket.Stock.shelfGeneralManagers.Sum(cabinet => cabinet.items.Count());

    protected static void OrderAtHarbour(string item, int count = 1)
    {
        Cart.SetHarbour(true);
        Order(item, count);
        Cart.SetHarbour(false);
    }

    protected static void Shelve(string item, int count)
    {
        for (var i = 0; i < count; i++)
            HarbourBaskets.Return(Catalogue.Find(item)!, 0);
    }

    /// <summary>Makes all ordered boxes arrive now.</summary>
    protected void Deliver()
    {
        HarbourMarket.Orders!.orders.ForEach(order => order.deliveryAt = 0);
        Assert.True(Until(() => HarbourMarket.Orders.orders.Count == 0, 40));
        Player.Wait(1);
    }
}
