using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using static Tollaven.Furnitures.FurnitureTypes;

namespace Tollaven.Tests;

public sealed class BoatMarketTests : BoatMarketTest
{
    static TabletShopUI Tablet => The.Tablet;

    [Fact]
    public void EachShopHasItsOwnGoodsCartAndDeliveries()
    {
        var (cola, sunscreen) = (Catalogue.Find("Cola")!, Catalogue.Find("Sunscreen")!);
        Cart.AddNewOrder(cola, 2);
        Assert.False(Tablet.Goods.CardOf(sunscreen).Active);
        new Shopkeeper(Player).Buy([Catalogue.Find("Sunscreen")!, Catalogue.Find("Gas Pump")!], atHarbour: true);

        Assert.Equal("Sunscreen", Assert.Single(HarbourMarket.Orders!.orders).itemName);
        Assert.Equal("Gas Pump", Assert.Single(The.Orders.orderManager.orders).itemName);
        Assert.False(Tablet.HarbourMode);
        Assert.Equal((cola, 2), (Assert.Single(Cart.orders).data, Cart.orders[0].count));

        Player.LosePower();
        Assert.True(Until(() => Boxes.Exists(box => box.data == sunscreen), 12));
        Assert.True(HarbourMarket.Serves(Boxes.Single(box => box.data == sunscreen).Node.WorldPosition));
    }

    [Fact]
    public void OnlyTheHarbourStockerShelvesTheBoxesOnTheQuay()
    {
        Stocker.WorkerIAPBought(countHire: false);
        OrderAtHarbour("Chips", 4);
        OrderAtHarbour("Ice Bag", 3);
        Deliver();
        var boxes = Boxes.FindAll(box => HarbourMarket.Serves(box.Node.WorldPosition));
        Assert.Equal(7, boxes.Count);
        Assert.True(Vector3.Distance(new(-9.8f, 0.57f, 27.9f), boxes[6].Node.WorldPosition) < 0.1f);
        Until(() => false, 10);
        Assert.Equal(0, Stock);

        CarManager.VisitsHeld.Take();
        HarbourStocker.BeginShift("free");
        Assert.True(Until(() => Stock == 4 * 8 + 3 * 6, 240), $"{Stock} pieces, and the stocker is {HarbourStocker.state}");
        Await(HarbourStocker, WorkerState.OnWaitPoint);
        Player.Wait(1);
        Assert.DoesNotContain(Market.Node.InChildren<MarketDoor>(), door => door.IsOpen);
    }

    [Fact]
    public void ACrewBuysWhatThePlayerHasStockedAndSailsAway()
    {
        Assert.True(HarbourMarket.Stock.AreMarketShelvesEmpty);
        var keeper = new Shopkeeper(Player);
        keeper.Buy([Catalogue.Find("Fishing Lures")!], atHarbour: true);
        var quiet = CarManager.VisitsHeld.Take();
        Assert.True(keeper.WorkUntil(() => Stock == 8, 200));
        quiet.Dispose();

        Assert.True(Until(() => Market.shoppers.Count > 0, 90));
        var (shopper, boat) = (Market.shoppers[0], Market.Node.InChildren<StraitBoat>().First());
        var figure = boat.Node.Part($"person_{Townspeople.Looks[shopper.look]}");
        Assert.False(figure.Active);
        var cash = Money.Cents(The.Cash.currencyAmount);
        Assert.True(Until(() => Market.Sales > 0, 90));
        Assert.Equal(Market.shoppers.Single(each => each.hasPaid).goods.Count * 4250, Money.Cents(The.Cash.currencyAmount) - cash);
        Assert.True(Until(() => shopper.IsDestroyed && figure.Active, 90));
        Assert.True(Until(() => boat.IsDestroyed, 180));
    }

    [Theory]
    [InlineData("basket")]
    [InlineData("scanner")]
    [InlineData("paid")]
    public void AfterAPowerCutGoodsArePaidForOrBackOnTheShelf(string when)
    {
        Shelve("Duct Tape", 5);
        var cash = Money.Cents(The.Cash.currencyAmount);
        Assert.True(Until(() => Market.shoppers.Exists(shopper => when switch
        {
            "basket" => shopper.goods.Count > 0,
            "scanner" => shopper.bag != null,
            _ => shopper.hasPaid,
        }), 180));
        Player.Wait(1.2);
        var paid = Market.shoppers.Where(shopper => shopper.hasPaid).Sum(shopper => shopper.goods.Count);
        for (var cuts = 0; cuts < 2; cuts++)
        {
            Player.LosePower();
            Assert.Equal((5 - paid, cash + paid * 3400), (Stock, Money.Cents(The.Cash.currencyAmount)));
        }
    }

    [Fact]
    public void AShopperWhoIsSentHomeLeavesTheirGoodsAndTheirBoatSailsAway()
    {
        Shelve("Gummy Fish", 1);
        Assert.True(Until(() => Market.shoppers.Exists(shopper => shopper.bag != null), 180));
        CarManager.VisitsHeld.Take();
        Market.shoppers.ToList().ForEach(shopper => shopper.Close());
        Player.Wait(0.1);
        Assert.Equal((1, 0), (Stock, Market.checkouts[0].LineLength));
        Assert.True(Until(() => Market.Get<HarbourVisits>()!.Count == 0, 120));
    }

    [Fact]
    public void ACoolerSellsTheGoodsOfTheShopItStandsIn()
    {
        var cooler = Cabinets.Single(cabinet => cabinet.id == "shelf 3");
        var piece = cooler.Get<Furniture>()!;
        var home = piece.Spot;
        foreach (var (spot, atHarbour) in new[] { (HarbourMarket.Active!.slots.FreeSpots(piece)[0], true), (home, false) })
        {
            piece.Node.Active = false;
            piece.StandOn(spot, Station);
            Assert.Equal(atHarbour, cooler.IsProductPlaceable(DeliveryItemType.ItemTypes.SparklingWater));
            Assert.Equal(!atHarbour, cooler.IsProductPlaceable(DeliveryItemType.ItemTypes.Coffee));
            Assert.Equal(atHarbour ? 3 : 2, HarbourMarket.Stock.shelfGeneralManagers.Count);
        }
        Assert.False(Shelf.Node.InChildren<TakeFurnitureBack>().Single().ConditionForFrame);
    }

    [Fact]
    public void TheTabletSellsOnlyAsMuchFurnitureAsTheBoatMarketHasRoomFor()
    {
        var stationsRoom = StationCapacity.Room(Catalogue.Find(Shelf2));
        foreach (var type in new[] { Shelf2, Shelf3, SelfCheckout })
            OrderAtHarbour(Catalogue.Find(type).itemName, 3);
        Assert.Equal(4, HarbourMarket.Orders!.orders.Count);
        Deliver();
        Assert.Equal(stationsRoom, StationCapacity.Room(Catalogue.Find(Shelf2)));

        Assert.True(new Shopkeeper(Player).WorkUntil(() => ActiveSet<FurnitureBox>.Count() == 0, 400));
        Player.LosePower();
        Assert.All(Market.checkouts, checkout => Assert.True(checkout.IsLive));
        Assert.Equal(0, HarbourMarket.Active!.slots.FreeSlots);
    }
}
