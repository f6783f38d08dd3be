using Tollaven.Play;
using Xunit;
using static Tollaven.DeliveryItemType.ItemTypes;

namespace Tollaven.Tests;

public sealed class OrderTests : StationTest
{
    static OrderManager Orders => OrderComponents.Instance!.orderManager;
    static OrderCartManager Cart => OrderComponents.Instance!.orderCartManager;
    static float Money => SimulationGameComponents.Instance!.moneyManager.money;
    static int Energy => SimulationGameComponents.Instance!.energyManager.energy;
    static List<ProductBox> Boxes => ActiveSet<ProductBox>.Snapshot([]);

    static void Buy(params DeliveryItemType.ItemTypes[] products)
    {
        foreach (var type in products)
            Cart.AddNewOrder(Catalogue.Find(type)!);
        Cart.GiveOrders();
    }

    /// <summary>The power fails again and again, from the purchase to the last box.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    [InlineData(10.5)]
    [InlineData(13)]
    [InlineData(35)]
    public void WhatWasPaidArrivesOnceWheneverThePowerFails(double seconds)
    {
        var (money, boxes) = (Money, Boxes.Count);
        Buy(Chips, Cola, Cola);
        Player.Wait(seconds);
        Player.Kill();
        Player.ComeBack();
        Player.WaitForStation();
        Assert.Equal(money - 8 - 12 - 12, Money, 0.001);
        Assert.Equal(boxes + 3, Boxes.Count + Orders.orders.Count);

        Player.Wait(40);
        Assert.Empty(Orders.orders);
        Assert.Equal(["Chips", "Chips", "Cola", "Cola"], Boxes.Select(box => box.data.itemName).Order());

        // Where they came to rest they are found again.
        var places = Boxes.ToDictionary(box => box.id, box => box.Node.WorldPosition);
        Player.Kill();
        Player.ComeBack();
        Player.WaitForStation();
        Assert.All(Boxes, box => Assert.Equal(0, (box.Node.WorldPosition - places[box.id]).Length(), 0.05));
    }

    [Fact]
    public void EnergyGoesOnlyForABoxThatComesEarlier()
    {
        var energy = Energy;
        Buy(Chips, Cola);
        Player.Wait(0.1);
        Player.Tap("G");
        Assert.Equal(energy - 1, Energy);
        // The first is due by now, the second as much earlier; and a third press has nothing left to hurry.
        Assert.Equal([0, 10], Orders.orders.Select(order => Math.Max(0, Math.Round(Orders.SecondsUntilDelivery(order)))));
        Player.Tap("G");
        Player.Tap("G");
        Assert.Equal(energy - 2, Energy);
        Assert.True(Player.Until(() => Orders.orders.Count == 0, 3));
    }

    [Fact]
    public void TabletSellsWhatIsInTheCartAndNothingThePlayerCannotPay()
    {
        Player.Tap("Tab");
        Player.Wait(0.4);
        foreach (var button in (string[])["Buy Chips", "Buy Cookies", "More Chips", "Remove Cookies", "BUY"])
        {
            Player.Click(Player.ButtonAt(button));
            Player.Wait(0.1);
        }
        Assert.Equal(40 - 16, Money);
        Assert.Equal(["Chips", "Chips"], Orders.orders.Select(order => order.itemName));

        for (var i = 0; i < 4; i++)
            Player.Click(Player.ButtonAt("Buy Chips"));
        Player.Wait(0.1);
        Player.Click(Player.ButtonAt("BUY"));
        Assert.Equal((24, 2), (Money, Orders.orders.Count));
        Player.Click(Player.ButtonAt("Less Chips"));
        Player.Wait(0.1);
        Player.Click(Player.ButtonAt("BUY"));
        Assert.Equal((0, 5), (Money, Orders.orders.Count));

        Player.Tap("Tab");
        Player.Wait(0.4);
        Assert.True(Player.App.Input.CapturesMouse);
    }

    [Fact]
    public void ThirtyBoxesInTheYardLieBesideOrOnEachOther()
    {
        SimulationGameComponents.Instance!.moneyManager.money = 1000;
        Buy([.. Enumerable.Repeat(Chips, 30)]);
        Player.Wait(320);
        Assert.Empty(Orders.orders);
        var places = Boxes.ConvertAll(box => box.Node.WorldPosition);
        Assert.All(places, place => Assert.InRange(place.Y, -0.1f, 3));
        Assert.All(places, place => Assert.Single(places, other => (other - place).Length() < 0.4f));
    }

    [Theory] // Cola costs 1, nobody pays more than 4.50, and it is sold for 2.60 at first.
    [InlineData(1, 0)]
    [InlineData(3.1, 0)]
    [InlineData(3.2, 2)]
    [InlineData(4.5, 4)]
    public void BolderPriceTakesEnergyOnceAndStays(float price, int cost)
    {
        var (cola, energy) = (Catalogue.Find(Cola)!, Energy);
        Assert.True(ProductSettings.TryCommitPrice(cola, price, Player.Station!.Add(new EnergyUser(0))));
        Assert.Equal(energy - cost, Energy);
        Player.Kill();
        cola.unitSalePrice = 0;
        Player.ComeBack();
        Player.WaitForStation();
        Assert.Equal((price, energy - cost), (cola.unitSalePrice, Energy));

        SimulationGameComponents.Instance!.energyManager.energy = 0;
        Assert.Equal(cost == 4, ProductSettings.TryCommitPrice(cola, 4.4f, Player.Station!.Add(new EnergyUser(0))));
        Assert.Equal(cost == 4 ? 4.4f : price, cola.unitSalePrice);
    }
}
