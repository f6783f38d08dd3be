using Tollaven.Engine;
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
}
