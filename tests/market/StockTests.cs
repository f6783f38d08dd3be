using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class StockTests : StationTest
{
    static IEnumerable<ProductBox> Boxes => ActiveSet<ProductBox>.Snapshot([]);
    static IEnumerable<ShelfManager> Shelves => ActiveSet<Cabinet>.Snapshot([]).SelectMany(cabinet => cabinet.shelves);
    static int Chips => Boxes.Sum(box => box.items.Count) + Shelves.Sum(shelf => shelf.Count);

    void TakeBox()
    {
        var box = Boxes.First().Node;
        Player.WalkTo(box.WorldPosition, near: 1.6f);
        Player.Aim(box.WorldPosition);
        Player.Use();
        Player.Wait(0.8);
    }

    void StandBefore(string cabinet)
    {
        var place = Player.PlaceOf(cabinet);
        Player.WalkTo(place with { Z = place.Z - 2 });
        Player.Aim(place);
    }

    void LosePower()
    {
        Player.Kill();
        Player.ComeBack();
        Player.WaitForStation();
    }

    [Fact]
    public void PowerCutsNeitherLoseNorDoubleAProduct()
    {
        const int All = 8;
        // Before anything is saved, between two products, with one in the air, and right after the last.
        foreach (var seconds in (double[])[0, 0.1, 0.5, 1.3, 1.05])
        {
            Assert.Equal(All, Chips);
            TakeBox();
            StandBefore("shelf 0");
            Player.Use(hold: seconds);
            Assert.Equal(All, Chips);
            LosePower();
        }
        Assert.Equal(All, Chips);
        if (Boxes.Any())
        {
            TakeBox();
            StandBefore("shelf 0");
            Player.Use(hold: 2);
        }
        Player.Wait(1.2);
        LosePower();
        Assert.Empty(Boxes);
        Assert.Equal(All, Shelves.Sum(shelf => shelf.Count));
        Assert.Equal(All, Shelves.First().cabinet.shelves.SelectMany(shelf => shelf.Items()).Count());
    }

    [Fact]
    public void BoxLiesWhereItWasThrownAndIsGoneOnceItIsInTheBin()
    {
        TakeBox();
        Player.WalkTo(Player.PlaceOf("market-entrance"));
        Player.Look(0, 0);
        Player.Tap("Q");
        Player.Wait(4);
        var place = Boxes.Single().Node.WorldPosition;
        LosePower();
        Assert.Equal(place, Boxes.Single().Node.WorldPosition, (a, b) => (a - b).Length() < 0.05f);

        TakeBox();
        Player.WalkTo(Player.PlaceOf("rubbish-bin") with { Z = -11 }, near: 0.8f);
        Player.Aim(Player.PlaceOf("rubbish_bin"));
        Player.Use();
        Player.Wait(2);
        Assert.Empty(Boxes);
        LosePower();
        Assert.Empty(Boxes);
    }

    [Fact]
    public void WavesBringBackWhatFellIntoTheHarbour()
    {
        TakeBox();
        Player.Look(0, 0);
        Player.Tap("Q");
        Boxes.Single().Node.WorldPosition = new(30, 1, 70);
        Player.Wait(6);
        Assert.InRange((Boxes.Single().Node.WorldPosition - Player.Player.player.WorldPosition).Length(), 0, 2);
    }

    [Fact]
    public void ShelvesSayWhyTheyRefuse()
    {
        string Toast() => SimulationGameComponents.Instance!.notificationManager.Shown;
        TakeBox();
        StandBefore("shelf 3");
        Player.Use();
        Assert.Equal("This product cannot be stocked in this cabinet.", Toast());
        StandBefore("shelf 0");
        Player.Tap("F");
        Player.Use();
        Assert.Equal("Open the box before stocking products.", Toast());
        Assert.Equal(0, Shelves.Sum(shelf => shelf.Count));
    }

    [Fact]
    public void ShopperTakesEveryKindOnceBeforeAnyComesTwice()
    {
        var market = TollavenMarketComponents.Instance!;
        Assert.True(market.AreMarketShelvesEmpty);
        Assert.Empty(market.GetProducts(3));
        Fill("shelf 0", DeliveryItemType.ItemTypes.Chips);
        Fill("shelf 3", DeliveryItemType.ItemTypes.Cola);
        Player.Wait(0.5);

        var chosen = market.GetProducts(3);
        Assert.Equal(2, chosen.Take(2).Select(item => item.itemType).Distinct().Count());
        Assert.All(chosen, item => Assert.True(item.isHaveCustomer));
        Assert.Equal(20 - 3, market.GetProducts(99).Count);
        Assert.False(market.IsHaveProduct());

        foreach (var item in market.shelfGeneralManagers.SelectMany(cabinet => cabinet.items).ToList())
            item.currentShelf!.GetItem(item);
        Assert.True(market.AreMarketShelvesEmpty);
    }

    void Fill(string cabinet, DeliveryItemType.ItemTypes type)
    {
        var box = ProductBox.Make(Catalogue.Find(type)!);
        Player.Station!.Add(box.Node);
        box.OpenCloseCover();
        var shelf = Player.Station.Find(cabinet)!.Get<Cabinet>()!.shelves[0];
        while (shelf.TryTakeItemFromWorker(box)) { }
        Assert.True(box.IsBoxEmpty);
    }

    [Fact]
    public void EverythingInTheCatalogueCanBeSeen()
    {
        foreach (var item in Catalogue.Items)
        {
            Assert.NotNull(Player.App.Assets.Picture(item.picture));
            Assert.InRange(item.unitSalePrice, item.furnitureType == null ? item.unitPurchasePrice : 0, item.maxUnitSalePrice);
            if (item.itemType == DeliveryItemType.ItemTypes.None)
                continue;
            var grid = new RetailGrid(new(1.15f, 0.39f, 0.48f), DeliveryItemType.SizeOf(item.itemType));
            Assert.InRange(grid.Count, 4, 255);
        }
        Assert.Equal(Catalogue.Items.Length, Catalogue.Items.Select(item => item.itemName).Distinct().Count());
    }
}
