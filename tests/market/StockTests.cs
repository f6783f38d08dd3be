using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using static Tollaven.DeliveryItemType.ItemTypes;
using static Tollaven.Furnitures.FurnitureTypes;

namespace Tollaven.Tests;

public sealed class StockTests : StationTest
{
    static IEnumerable<ShelfManager> Shelves => Cabinets.SelectMany(cabinet => cabinet.shelves);
    static int Pieces => Boxes.Sum(box => box.items.Count) + Shelves.Sum(shelf => shelf.Count);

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
        var place = CabinetCalled(cabinet).Node.ToWorld(new(0, 1.2f, 0));
        Player.WalkTo(place with { Z = place.Z - 2 });
        Player.Aim(place);
    }

    Cabinet CabinetCalled(string id) => ActiveSet<Cabinet>.First(cabinet => cabinet.id == id)!;

    ProductBox Deliver(DeliveryItemType.ItemTypes type, Vector3 place)
    {
        var box = ProductBox.Make(Catalogue.Find(type)!);
        Station.Add(box.Node.At(place));
        box.Save();
        return box;
    }

    /// <summary>Puts as many products from one box on the board as fit.</summary>
    void Fill(string cabinet, DeliveryItemType.ItemTypes type, int board = 0)
    {
        var box = Deliver(type, Player.PlaceOf("delivery-bay"));
        box.OpenCloseCover();
        while (CabinetCalled(cabinet).shelves[board].TryTakeItemFromWorker(box)) { }
    }

    [Fact]
    public void PowerCutsNeitherLoseNorDuplicateAProduct()
    {
        const int All = 8;
        // The power fails before anything is saved, between two products, while one is in the air, and right after the last one.
        foreach (var seconds in (double[])[0, 0.1, 0.5, 1.3, 1.05])
        {
            Assert.Equal(All, Pieces);
            TakeBox();
            StandBefore("shelf 0");
            Player.Use(hold: seconds);
            Assert.Equal(All, Pieces);
            Player.LosePower();
        }
        Assert.Equal(All, Pieces);
        if (Boxes.Any())
        {
            TakeBox();
            StandBefore("shelf 0");
            Player.Use(hold: 2);
        }
        Player.Wait(1.2);
        Player.LosePower();
        Assert.Empty(Boxes);
        Assert.Equal(All, Shelves.Sum(shelf => shelf.Count));
        Assert.Equal(All, Shelves.First().cabinet.shelves.SelectMany(shelf => shelf.Items()).Count());
    }

    [Fact]
    public void AThrownBoxKeepsItsPlaceAndABoxInTheBinIsGone()
    {
        TakeBox();
        Player.WalkTo(Player.PlaceOf("market-entrance"));
        Player.Look(0, 0);
        Player.Tap("Q");
        Player.Wait(4);
        var place = Boxes.Single().Node.WorldPosition;
        Player.LosePower();
        Assert.Equal(place, Boxes.Single().Node.WorldPosition, (a, b) => (a - b).Length() < 0.05f);

        TakeBox();
        Player.WalkTo(Player.PlaceOf("rubbish-bin") with { Z = -11 }, near: 0.8f);
        Player.Aim(Player.PlaceOf("rubbish_bin"));
        Player.Use();
        Player.Wait(2);
        Assert.True(Boxes.Single().IsCarried, "A short press throws nothing away.");
        Player.Use(hold: 1.3);
        Player.Wait(2);
        Assert.Empty(Boxes);
        Player.LosePower();
        Assert.Empty(Boxes);
    }

    [Fact]
    public void BoxesThatFallIntoTheHarbourComeBackToThePlayer()
    {
        TakeBox();
        Player.Look(0, 0);
        Player.Tap("Q");
        Boxes.Single().Node.WorldPosition = new(30, 1, 70);
        Player.Wait(6);
        Assert.InRange((Boxes.Single().Node.WorldPosition - The.Player.Feet).Length(), 0, 2);
    }

    [Fact]
    public void ShelvesSayWhyTheyRefuseAProduct()
    {
        void Refuses(string cabinet, string why)
        {
            var before = Shelves.Sum(shelf => shelf.Count);
            StandBefore(cabinet);
            Player.Use();
            Assert.Equal((why, before), (The.Toasts.Shown, Shelves.Sum(shelf => shelf.Count)));
        }
        TakeBox();
        Refuses("shelf 3", "This product cannot be stocked in this cabinet.");
        Player.Tap("F");
        Refuses("shelf 0", "Open the box before stocking products.");
        Player.Tap("F");
        for (var board = 0; board < 4; board++)
            Fill("shelf 0", Cookies, board);
        Refuses("shelf 0", "This shelf holds a different product. Use an empty shelf.");

        Player.Wait(1);
        var top = CabinetCalled("shelf 0").shelves[3];
        foreach (var item in top.Items().ToList())
            top.GetItem(item);
        for (var boxes = 0; boxes < 9 && top.IsProductPlaceable(Chips); boxes++)
            Fill("shelf 0", Chips, 3);
        Refuses("shelf 0", "This shelf is full. Make room for more products.");
    }

    [Fact]
    public void HoldingTheButtonStocksTheBackRowFirstAndAsksForThePriceOnce()
    {
        TakeBox();
        StandBefore("shelf 0");
        var twin = Player.PlaceOf("Next place");
        Player.Use(hold: 0.7);
        Player.Wait(1);
        var shelf = Assert.Single(Shelves, shelf => shelf.Count > 0);
        Assert.Equal(4, shelf.Count);
        Assert.Contains(shelf.Items(), item => Geometry.FlatDistance(item.Node.WorldPosition, twin) < 0.03f);
        var backRow = Assert.Single(shelf.Items().Select(item => MathF.Round(item.Node.Position.Z, 3)).Distinct());

        // Wherever the player looks, products go next to others of their kind.
        Player.Aim(shelf.cabinet.shelves[0].Node.WorldPosition);
        Player.Use(hold: 1);
        Assert.True(Player.Until(() => Facts.Holds(Player, "window price_setting"), 2));
        Assert.Equal((8, 4), (shelf.Count, shelf.Items().Count(item => item.Node.Position.Z > backRow + 0.05f)));
        Player.Tap("Escape");

        Deliver(Chips, The.Player.player.ToWorld(new(1.5f, 0, -1)));
        TakeBox();
        StandBefore("shelf 0");
        Player.Use(hold: 2);
        Player.Wait(2);
        Assert.Empty(Boxes);
        Assert.False(OnboardingModalScope.AnyModalOpen);
    }

    [Theory]
    [InlineData("shelf 0", Chips, 0)]
    [InlineData("shelf 3", Cola, 0)]
    [InlineData("shelf 3", Cola, 2)]
    public void ThePriceTagOpensThePanelAndOnlyAConfirmedPriceCounts(string cabinet, DeliveryItemType.ItemTypes type, int board)
    {
        Fill(cabinet, type, board);
        var (tag, product) = (CabinetCalled(cabinet).shelves[board].price.Node, Catalogue.Find(type)!);
        StandBefore(cabinet);
        foreach (var (ends, price) in ((string, float)[])[("Escape", 2.6f), ("E", 2.62f)])
        {
            Player.Aim(tag.WorldPosition);
            Player.Tap("E");
            Assert.True(Facts.Holds(Player, "window price_setting"));
            Player.Tap("D");
            Player.ClickOn("Plus");
            Player.Tap(ends);
            Player.Wait(0.3);
            Assert.False(OnboardingModalScope.AnyModalOpen);
            Assert.Equal((price, StationCurrencyFormatter.Full(price)), (product.unitSalePrice, tag.Below().OfType<Label>().Single().Text));
        }
    }

    [Fact]
    public void SwappedBoxesAreNotRestoredInsideEachOther()
    {
        var other = Deliver(Cola, Player.PlaceOf("market-entrance"));
        TakeBox();
        Player.WalkTo(other.Node.WorldPosition, near: 1.6f);
        Player.Aim(other.Node.WorldPosition);
        Player.Use();
        Player.Wait(4);
        Assert.Same(other, The.Player.playersCurrentProductBoxInHand);
        Player.LosePower();
        Player.Wait(3);
        var places = Boxes.Select(box => box.Node.WorldPosition).ToList();
        Assert.Equal(8 + 12, Pieces);
        Assert.InRange(Vector3.Distance(places[0], places[1]), 0.4f, 2);
    }

    [Fact]
    public void NoBoxIsThrownThroughAWall()
    {
        TakeBox();
        foreach (var x in (float[])[-7.3f, -7.9f, -8.4f])
        {
            The.Player.playerScript.PlaceAt(new(x, 0.42f, -7.5f), 270);
            Player.Look(270, 0);
            Player.Tap("Q");
            Player.Wait(2);
            Assert.InRange(Boxes.Single().Node.WorldPosition.X, -9, 0);
            Boxes.Single().TakenToPlayersHand();
            Player.Wait(1);
        }

        // A box that flies fast hits the foot of a house.
        The.Player.playerScript.PlaceAt(new(46, 0.28f, -66), 179);
        Player.Look(179, 12);
        Player.Tap("Q");
        Player.Wait(2);
        Assert.InRange(Boxes.Single().Node.WorldPosition.Z, -69.6f, -66);
    }

    [Fact]
    public void BoxesFlyLowEvenIfThePlayerLooksUp()
    {
        TakeBox();
        Player.WalkTo(new(-42, 0.27f, -5.8f)); // in front of a house
        Player.Look(280, -80);
        Player.Tap("Q");
        for (var i = 0; i < 180; i++, Player.Step())
            Assert.InRange(Boxes.Single().Node.WorldPosition.Y, -0.1f, 3.5f);
    }

    [Theory]
    [InlineData(-49.4f, 7, -3)] // a roof
    [InlineData(-25, 1, -82.7f)] // behind the bakery's counter
    [InlineData(-13, 0, 34.4f)] // under the floor of a market that was built over it
    public void ABoxThatThePlayerCannotReachComesBack(float x, float y, float z)
    {
        Debug("own", "bakery");
        ShopRenovation.Find("bakery")!.Renovate("3333");
        Debug("own", "boat_market");
        var box = Deliver(Cola, new(x, y, z));
        Assert.True(Player.Until(() => Vector3.Distance(box.Node.WorldPosition, The.Player.Feet) < 2, 40));
    }

    [Theory]
    [InlineData(0)] // on the bed
    [InlineData(1.7f)] // on the floor behind the bed
    public void ABoxOnOrBehindASleepingWorkerCanBeTaken(float behind)
    {
        var sleeper = Worker.Named(CashierWorker.Data.name)!;
        var box = Deliver(Cola, sleeper.Node.WorldPosition + new Vector3(0, 1, behind));
        Player.Wait(2);
        Player.WalkTo(new(-14, 0.4f, -6));
        Player.Aim(box.Node.ToWorld(new(0, 0.3f, 0)));
        Player.Use();
        Player.Wait(0.8);
        Assert.Same(box, The.Player.BoxInHand);
    }

    [Fact]
    public void WorkersPutTheirBoxDownShutAtTheFirstFreeSpot()
    {
        var worker = Station.Add(new Node("Worker").At(Player.PlaceOf("dirt-1")));
        var second = Deliver(Cola, Player.PlaceOf("market-entrance"));
        foreach (var (box, spot) in ((ProductBox, Vector3)[])[(Boxes.First(), new(0, 0, -0.15f)), (second, new(0, 0, -0.9f))])
        {
            box.TakeToWorkersHand(worker);
            Player.Wait(1);
            Assert.True(box.coverIsOpen);
            box.WorkerSetDown(worker);
            Player.Wait(1);
            Assert.False(box.coverIsOpen || box.IsCarried);
            Assert.InRange(Geometry.FlatDistance(box.Node.WorldPosition, worker.ToWorld(spot)), 0, 0.05f);
        }
    }

    [Theory]
    [InlineData("SpecificSave", "3;False", 3)]
    [InlineData("SpecificSave", "200;True", 8)]
    [InlineData("SpecificSave", "many;True", 8)]
    [InlineData("Boxes_save", """[null, 7, {"id": "half a record"}, RECORD]""", 8)]
    [InlineData("Boxes_save", "[{ not a list", 0)]
    public void OnlyTheDamagedPartOfASaveIsLost(string key, string value, int left)
    {
        var store = Player.App.Store;
        value = value.Replace("RECORD", store.Get("Boxes_save", "")[1..^1]);
        store.Set(key == "SpecificSave" ? key + Boxes.Single().id : key, value);
        store.Save();
        Player.LosePower();
        Assert.Equal(left, Pieces);
        Assert.Equal(key == "Boxes_save" ? value : "", Player.App.Store.Get("Boxes_save.damaged", ""));
    }

    [Fact]
    public void ShoppersChooseEveryKindOnceBeforeAnyASecondTime()
    {
        var market = The.Shops;
        Assert.True(market.station.AreMarketShelvesEmpty);
        Assert.Empty(market.GetProducts(3));
        Fill("shelf 0", Chips);
        Fill("shelf 3", Cola);
        Player.Wait(0.5);

        var chosen = market.GetProducts(3);
        Assert.Equal(2, chosen.Take(2).Select(item => item.itemType).Distinct().Count());
        Assert.All(chosen, item => Assert.True(item.isHaveCustomer));
        Assert.Equal(20 - 3, market.GetProducts(99).Count);
        Assert.False(market.IsHaveProduct());

        foreach (var item in market.shelfGeneralManagers.SelectMany(cabinet => cabinet.items).ToList())
            item.currentShelf!.GetItem(item);
        Assert.True(market.station.AreMarketShelvesEmpty);
    }

    [Fact]
    public void CabinetsShowEveryProductFromNearAndFarUntilItIsTaken()
    {
        var eye = The.Player.Feet;
        foreach (var kind in (Furnitures.FurnitureTypes[])[Shelf1, Shelf2, Shelf3, Shelf4])
        {
            var cabinet = Cabinet.Make(kind);
            cabinet.id = $"{kind}";
            Station.Add(cabinet.Node);
            foreach (var product in cabinet.orderItemDatasForShelves)
            {
                Fill(cabinet.id, product.itemType);
                Player.Wait(1);
                var (goods, items) = (cabinet.goods.Node.Get<MeshView>()!, cabinet.shelves[0].Items().ToList());
                foreach (var distance in (float[])[9, 5, 2])
                {
                    cabinet.Node.Position = eye + new Vector3(0, 0, distance);
                    Player.Step();
                    Assert.True(goods.Visible && goods.Bounds.Grown(0.15f).Contains(items[0].Node.WorldPosition),
                        $"{product.itemType} from {distance} m");
                }
                Assert.DoesNotContain(items, item => item.DrawsItself);

                items.ForEach(cabinet.shelves[0].GetItem);
                Player.Step();
                Assert.False(goods.Visible);
                Assert.All(items, item => Assert.True(item.DrawsItself));
            }
        }
    }

    [Fact]
    public void EveryItemHasAPictureAValidPriceAndRoomOnAShelf()
    {
        foreach (var item in Catalogue.Items)
        {
            Assert.NotNull(Player.App.Assets.Picture(item.picture));
            Assert.InRange(item.unitSalePrice, item.furnitureType == null ? item.unitPurchasePrice : 0, item.maxUnitSalePrice);
            if (item.itemType == None)
                continue;
            var grid = new RetailGrid(new(1.15f, 0.39f, 0.48f), DeliveryItemType.SizeOf(item.itemType));
            Assert.InRange(grid.Count, 4, 255);
        }
        Assert.Equal(Catalogue.Items.Length, Catalogue.Items.Select(item => item.itemName).Distinct().Count());
    }

    [Fact]
    public void DoorStaysOpenForTheSecondCustomer()
    {
        var node = Station.Part("Market door");
        var door = node.Get<MarketDoor>()!;
        var street = new Vector3(0, 0, -10);
        Node Shopper()
        {
            var shopper = Station.Add(new Node("Shopper") { Tag = "Customer" }.At(node.WorldPosition + street));
            shopper.Add(new BoxCollider(new(0.5f)));
            Player.Wait(0.05);
            shopper.WorldPosition -= street;
            Player.Wait(0.05);
            return shopper;
        }
        var (first, second) = (Shopper(), Shopper());
        first.WorldPosition += street;
        Player.Wait(0.05);
        Assert.True(door.IsOpen);
        second.Active = false;
        Player.Wait(0.05);
        Assert.False(door.IsOpen);
    }
}
