using System.Numerics;
using Tollaven.Play;
using Xunit;
using static Tollaven.DeliveryItemType.ItemTypes;

namespace Tollaven.Tests;

public sealed class OrderTests : StationTest
{
    static OrderManager Orders => The.Orders.orderManager;
    static double Energy => The.Energy.currencyAmount;

    static void Buy(params DeliveryItemType.ItemTypes[] products)
    {
        foreach (var type in products)
            Cart.AddNewOrder(Catalogue.Find(type)!);
        Cart.GiveOrders();
    }

    /// <summary>Cuts the power at different moments between the purchase and the last box.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    [InlineData(10.5)]
    [InlineData(13)]
    [InlineData(35)]
    public void PaidGoodsArriveExactlyOnceWheneverThePowerFails(double seconds)
    {
        var (money, boxes) = (The.Cash.currencyAmount, Boxes.Count);
        Buy(Chips, Cola, Cola);
        Player.Wait(seconds);
        Player.LosePower();
        Assert.Equal(money - 8 - 12 - 12, The.Cash.currencyAmount, 0.001);
        Assert.Equal(boxes + 3, Boxes.Count + Orders.orders.Count);

        Player.Wait(40);
        Assert.Empty(Orders.orders);
        Assert.Equal(["Chips", "Chips", "Cola", "Cola"], Boxes.Select(box => box.data.itemName).Order());

        // The boxes lie in a row that starts at the far end of the yard. After another power cut, they are still there.
        Assert.All(Boxes, box => Assert.True(box.Node.WorldPosition.X > Orders.Node.WorldPosition.X + 2));
        var places = Boxes.ToDictionary(box => box.id, box => box.Node.WorldPosition);
        Player.LosePower();
        Assert.All(Boxes, box => Assert.Equal(0, (box.Node.WorldPosition - places[box.id]).Length(), 0.05));
    }

    [Fact]
    public void EnergyIsOnlySpentIfABoxArrivesEarlier()
    {
        var energy = Energy;
        Buy(Chips, Cola);
        Player.Wait(0.1);
        Player.Tap("G");
        Assert.Equal(energy - 1, Energy);
        // The first box has arrived, and the second one comes earlier by the same time. A third press has nothing left to speed up.
        Assert.Equal([10], Orders.orders.Select(order => Math.Round(Orders.SecondsUntilDelivery(order))));
        Player.Tap("G");
        Player.Tap("G");
        Assert.Equal(energy - 2, Energy);
        Assert.True(Player.Until(() => Orders.orders.Count == 0, 3));
    }

    [Fact]
    public void BoxesArriveOneAfterAnotherAndKeepTheirTimesAfterARestart()
    {
        // The very first box always takes ten seconds.
        Buy(EnergyDrink, ChocolateBar);
        Player.Wait(4);
        Player.Quit();
        Player.ComeBack();
        Player.Until(() => Player.Station != null && Orders.orders.Count > 0, 60);
        Assert.Equal([6, 18], Orders.orders.Select(order => Math.Round(Orders.SecondsUntilDelivery(order))));
        Player.WaitForStation().Step();
        Assert.Contains("Energy Drink", Player.Texts());
    }

    [Fact]
    public void InvalidSavedOrdersAreRefundedAndDoNotDelayOthers()
    {
        var boxes = Boxes.Count;
        Player.App.Store.Set("Orders", "Chips|1;Cola|x|1|2;Caviar|1|0|999|12050;;Cola|2|1e0|2|more");
        Player.App.Store.Save();
        Player.LosePower();
        Player.Wait(3);
        Assert.Empty(Orders.orders);
        Assert.Equal((boxes + 2, 40 + 120.50), (Boxes.Count, The.Cash.currencyAmount));
    }

    [Fact]
    public void NumbersInSavedGamesStillMeanTheSameItems()
    {
        Player.App.Store.Set("Orders", "Chips|1|99|0;Duct Tape|1|99|44;Car Care Shelf|1|99|45;Fuel 200 L|1|99|57");
        Player.App.Store.Save();
        Player.LosePower();
        Assert.Equal(4, Orders.orders.Count);
        Assert.All(Orders.orders, order => Assert.Equal(order.itemName, order.data?.itemName));
    }

    [Fact]
    public void AdvertsAreOnlyOfferedForLongDeliveriesAndPauseThem()
    {
        SetCash(200);
        Buy(Chips, MeatStick, MeatStick);
        Player.Wait(1.5);
        Player.Tap("B");
        Player.Wait(9.5);
        Assert.Equal(("", 2), (Window, Orders.orders.Count));
        Player.Tap("B");
        Player.Wait(19);
        Assert.Equal(("house_advert", 2), (Window, Orders.orders.Count));
        Player.Wait(2);
        Assert.Equal(Catalogue.Find(MeatStick)!.deliveryTimeInSeconds, Orders.SecondsUntilDelivery(Orders.orders.Single()), 0.1);
    }

    [Fact]
    public void ThirtyBoxesInTheYardLieNextToOrOnEachOther()
    {
        SetCash(1000);
        Buy([.. Enumerable.Repeat(Chips, 30)]);
        Player.Wait(320);
        Assert.Empty(Orders.orders);
        Assert.All(Boxes, box => Assert.InRange(Vector3.Transform(Vector3.UnitY, box.Node.WorldRotation).Y, 0.99f, 1.01f));
        var places = Boxes.ConvertAll(box => box.Node.WorldPosition);
        Assert.All(places, place => Assert.InRange(place.Y, -0.1f, 3));
        Assert.All(places, place => Assert.Single(places, other => (other - place).Length() < 0.4f));
    }

    [Theory] // Cola costs 1, nobody pays more than 4.50, and it is sold for 2.60 at first.
    [InlineData(1, 0)]
    [InlineData(3.1, 0)]
    [InlineData(3.2, 2)]
    [InlineData(4.5, 4)]
    public void AHigherPriceCostsEnergyOnceAndIsSaved(float price, int cost)
    {
        var (cola, energy) = (Catalogue.Find(Cola)!, Energy);
        Assert.True(ProductSettings.TryCommitPrice(cola, price, Station.Add(new EnergyUser(0))));
        Assert.Equal(energy - cost, Energy);
        Player.Kill();
        cola.unitSalePrice = 0;
        Player.ComeBack();
        Player.WaitForStation();
        Assert.Equal((price, energy - cost), (cola.unitSalePrice, Energy));

        The.Energy.IncreaseCurrencyAndSave(-The.Energy.currencyAmount);
        Assert.Equal(cost == 4, ProductSettings.TryCommitPrice(cola, 4.4f, Station.Add(new EnergyUser(0))));
        Assert.Equal(cost == 4 ? 4.4f : price, cola.unitSalePrice);
    }
}
