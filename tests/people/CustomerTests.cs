using System.Numerics;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class CustomerTests : ShopTest
{
    static IEnumerable<DeliveryItemType> Stock => Cabinets.SelectMany(cabinet => cabinet.shelves).SelectMany(shelf => shelf.Items());

    double lastService;

    void Serve()
    {
        Player.App.Step(0.05);
        if (Player.App.Game.Now < lastService + 0.8)
            return;
        lastService = Player.App.Game.Now;
        Register.ServeNext();
    }

    void ServeFor(double seconds)
    {
        for (var end = Player.App.Game.Now + seconds; Player.App.Game.Now < end;)
            Serve();
    }

    static int StockValue => Stock.Sum(item => Money.Cents(item.data.unitSalePrice));
    /// <summary>The value of all goods on shelves and in baskets, and the player's money.</summary>
    static long Worth => Balance + StockValue + Customers.Where(customer => !customer.hasPaid).Sum(customer => customer.bill);

    [Fact]
    public void NoGoodsAreLostWhileCabinetsKeepDisappearing()
    {
        var chance = Player.App.Random("furniture");
        var (money, worth) = (Balance, Worth);
        for (var day = 0; day < 20; day++)
        {
            // The shelves are filled in the morning, except every third day, so that there isn't always enough for everybody.
            if (day % 3 != 2)
            {
                worth -= Worth;
                MarketArea.FillShelves();
                ServeFor(1);
                worth += Worth;
            }
            for (var end = Player.App.Game.Now + 200; The.Day.IsRunning;)
            {
                Assert.True(Player.App.Game.Now < end, "The day doesn't end.");
                ServeFor(chance.Between(2, 15));
                var cabinet = chance.Pick(Cabinets);
                cabinet.Node.Active = false;
                ServeFor(chance.Between(0.5f, 8));
                cabinet.Node.Active = true;
            }
            for (var patience = 0; !DayNightCycle.AllServiceDone; patience++)
            {
                Assert.True(patience < 120,
                    string.Join(", ", Customers.Select(customer => $"{customer.task} at {customer.Node.WorldPosition}")));
                ServeFor(1);
            }
            The.Day.EndButton.Click();
            ServeFor(3);
            Assert.Empty(Customers);
            Assert.True(Register.line.IsEmpty);
            The.Day.StartNewDay();
        }

        Assert.DoesNotContain(Stock, item => item.isHaveCustomer);
        Assert.All(Cabinets, cabinet => Assert.Equal(0, cabinet.cabinetDoorOpener?.customersInLine ?? 0));
        Assert.Equal(worth, Balance + StockValue);
        Assert.True(Balance > money + 20000);
    }

    [Fact]
    public void PowerCutsNeitherLoseGoodsNorSellThemTwice()
    {
        MarketArea.FillShelves();
        ServeFor(3);
        var worth = Worth;
        var chance = Player.App.Random("power");
        for (var cut = 0; cut < 12; cut++)
        {
            ServeFor(chance.Between(15, 60));
            Restart(Player.Kill);
            lastService = 0;
            Assert.Equal(worth, Worth);
            The.Day.DebugSetHour(8);
        }
        Assert.True(Balance > 4000);
    }

    [Fact]
    public void QueueIsBackInTheSameOrderAfterARestart()
    {
        MarketArea.FillShelves();
        Assert.True(Player.Until(() => Register.line.CustomerCount == 4, 180));
        var line = Register.line.customers.Select(customer => customer.look).ToList();
        var bills = Register.line.customers.Select(customer => customer.bill).ToList();
        foreach (var item in Catalogue.Items)
            item.unitSalePrice += 1;
        Restart(Player.Quit);
        Player.Wait(1);
        Assert.Equal(line, Register.line.customers.Take(4).Select(customer => customer.look));
        Assert.Equal(bills, Register.line.customers.Take(4).Select(customer => customer.bill));
        Assert.All(Register.line.customers,
            (customer, i) => Assert.True(customer.movement.HasReachedPosition(Register.line.GetLinePosition(i + 1), 0.5f)));
    }

    [Fact]
    public void QueueBendsAroundFurniture()
    {
        var line = Register.line;
        var before = Places();
        var shelf = The.Station.place.Map.AddObstacle(before[4], new(1.4f, 0.8f));
        Player.Wait(1.5);
        AssertGood(Places());
        Assert.NotEqual(before[4], Places()[4]);
        shelf.Remove();
        Player.Wait(1.5);
        Assert.Equal(before, Places());

        List<Vector3> Places() => [.. Enumerable.Range(1, 12).Select(line.GetLinePosition)];

        static void AssertGood(List<Vector3> places)
        {
            List<Vector3> way = [];
            for (var i = 0; i < places.Count; i++)
            {
                Assert.Equal(Route.Complete, The.Station.place.Map.Path(places[0], places[i], StationGround.Customers, way));
                Assert.All(places.Take(i), other => Assert.True(Vector3.Distance(other, places[i]) >= 0.69f));
            }
        }
    }

    [Fact]
    public void ShopperWhoIsWalledInStillPays()
    {
        MarketArea.FillShelves();
        CustomerAI? shopper = null;
        Assert.True(Player.Until(() => (shopper = Customers.Find(customer => customer.task is PaymentTask_Customer)) != null, 120));
        var here = shopper!.Node.WorldPosition;
        foreach (var side in (Vector3[])[new(1, 0, 0), new(-1, 0, 0), new(0, 0, 1), new(0, 0, -1)])
            The.Station.place.Map.AddObstacle(here + side, new(side.Z == 0 ? 0.5f : 3, side.X == 0 ? 0.5f : 3));
        ServeFor(120);
        Assert.True(shopper.IsDestroyed);
        Assert.True(Balance > 4000);
    }

    [Fact]
    public void ShopperPaysWhenFurnitureCoversTheFrontOfTheQueue()
    {
        MarketArea.FillShelves();
        The.Station.place.Map.AddObstacle(Register.line.GetLinePosition(1), new(1.4f, 0.8f));
        ServeFor(70);
        Assert.True(Balance > 4000);
    }

    [Fact]
    public void ShopperStandsStillWhileThePlayerIsInTheirPlace()
    {
        MarketArea.FillShelves();
        The.Player.playerScript.PlaceAt(Register.line.GetLinePosition(1), 0);
        Assert.True(Player.Until(() => !Register.line.IsEmpty, 60));
        Player.Wait(3);
        var shopper = Register.line.FirstCustomer!;
        var place = shopper.Node.WorldPosition;
        Assert.False(Player.Until(() => Vector3.Distance(shopper.Node.WorldPosition, place) > 0.05f, 8));

        The.Player.playerScript.Reset();
        Assert.True(Player.Until(() => Register.currentAI == shopper, 3));
    }

    [Fact]
    public void ShopperIsServedNextToAPlayerWhoStaysInTheirPlace()
    {
        MarketArea.FillShelves();
        The.Player.playerScript.PlaceAt(Register.line.GetLinePosition(1), 0);
        Assert.True(Player.Until(() => !Register.line.IsEmpty, 60));
        var shopper = Register.line.FirstCustomer!;
        Assert.True(Player.Until(() => Register.currentAI == shopper, 5));
        var place = shopper.targetPosition;
        shopper.targetPosition = Register.line.GetLinePosition(3);
        Assert.False(shopper.IsSettled); // they have to walk to their new place first
        shopper.targetPosition = place;
        ServeFor(20);
        Assert.True(shopper.hasPaid);
    }

    [Fact]
    public void ShopperContinuesIfThePlayerStandsOnTheirGoal()
    {
        MarketArea.FillShelves();
        The.Customers.SpawnShopper(new(4, 0, -14));
        var shopper = Customers[^1];
        Player.Wait(0.1);
        The.Player.playerScript.PlaceAt(shopper.targetPosition, 0);
        Assert.True(Player.Until(() => shopper.goods.Count > 0, 20));
    }

    [Fact]
    public void ShoppersInACrowdDoNotWalkThroughEachOther()
    {
        SendCrowd(7);
        var crowd = Customers.ToList();
        for (var step = 0; step < 4000 && crowd.Exists(customer => !customer.hasPaid); step++)
        {
            Serve();
            foreach (var one in Customers)
                Assert.DoesNotContain(Customers, other => other != one && one.movement.HasReachedPosition(other.Node.WorldPosition, 0.45f));
        }
        Assert.All(crowd, customer => Assert.True(customer.hasPaid));
    }

    [Fact]
    public void ShoppersAtACoolerThatIsPickedUpContinue()
    {
        SendCrowd(6);
        var cooler = Cabinets.Single(cabinet => cabinet.cabinetDoorOpener != null);
        Assert.True(Player.Until(() => cooler.cabinetDoorOpener is { isOpen: true, customersInLine: >= 3 }, 60));
        Player.Wait(0.8);
        cooler.Node.Active = false;
        Player.Wait(3);
        Assert.Equal(0, cooler.cabinetDoorOpener!.customersInLine);
        Assert.True(Player.Until(() => !Customers.Exists(customer => customer.task is ShoppingTask_Customer), 60));
        Assert.DoesNotContain(cooler.shelves.SelectMany(shelf => shelf.Items()), item => item.isHaveCustomer);
    }

    [Fact]
    public void ShoppersArePausedWhileThePlayerIsAtTheCasino()
    {
        SendCrowd(4);
        for (var visit = 0; visit < 20; visit++)
        {
            ServeFor(3.1);
            PlayerVisit.IsInside = true;
            Player.Wait(0.1);
            var (before, balance) = (States(), Balance);
            Player.Wait(2);
            Assert.Equal(before, States());
            Assert.Equal(balance, Balance);
            PlayerVisit.IsInside = false;
        }
        Assert.True(Balance > 4000);

        static List<(Vector3, Vector3, int)> States() =>
            Customers.ConvertAll(customer => (customer.Node.WorldPosition, customer.animation.Hand, customer.goods.Count));
    }

    void SendCrowd(int count)
    {
        MarketArea.FillShelves();
        Player.Wait(2);
        for (var i = 0; i < count; i++)
            The.Customers.SpawnShopper(new(12 + i % 3, 0, -12 - i / 3));
    }

    [Fact]
    public void TwoPeopleWhoMeetInAGapGetPastEachOther()
    {
        // Between the delivery bay and the player there is only room for one person.
        The.Player.playerScript.PlaceAt(new(-9, 0, -15.4f), 0);
        Vector3[] ends = [new(-13, 0, -14.4f), new(-5, 0, -14.4f)];
        var two = Array.ConvertAll(ends, end => Station.Add(Townspeople.Make(0, 2.3f).At(end)).Get<Walker>()!);
        two[0].GoTo(ends[1]);
        two[1].GoTo(ends[0]);
        Assert.True(Player.Until(() =>
        {
            Assert.True(Vector3.Distance(two[0].Place, two[1].Place) > 0.5f);
            Assert.All(two, walker => Assert.True(walker.Stuck < 2));
            return two[0].HasArrived && two[1].HasArrived;
        }, 15));
    }

    [Fact]
    public void ShoppersWalkAroundBoxesOnTheFloor()
    {
        MarketArea.FillShelves();
        var boxes = new[] { -1.4f, -0.4f, 0.6f }
            .Select(x => Station.Add(ProductBox.Make(Catalogue.Items[0]).Node.At(new(x, 0.45f, -3.5f)))).ToList();
        for (var step = 0; step < 2400; step++)
        {
            Serve();
            foreach (var customer in Customers)
                Assert.All(boxes, box => Assert.False(customer.movement.HasReachedPosition(box.WorldPosition, 0.55f)));
        }
        Assert.True(Balance > 4000);
    }

    [Fact]
    public void NoPasserByHasATwinAmongTheOthers()
    {
        The.Day.HoldTimer();
        MarketArea.FillShelves();
        for (var i = 0; i < 60; i++)
        {
            Player.Wait(5);
            var looks = ActiveSet<FakeCustomer>.Snapshot([]).ConvertAll(stroller => stroller.look);
            Assert.Equal(looks.Distinct(), looks);
        }
    }

    [Fact]
    public void NobodyAppearsVanishesOrGetsStuckInThePlayersView()
    {
        MarketArea.FillShelves();
        The.Day.HoldTimer();
        var roof = Station.Add(new Node("Roof").At(new(-1, 9, -8.5f), 225));
        roof.Add(new View { Priority = 9, Angle = 60 });
        Player.Wait(1);
        var before = Walkers();
        for (var step = 0; step < 6000; step++)
        {
            Serve();
            var now = Walkers();
            Assert.All(now.Except(before).Union(before.Except(now)),
                walker => Assert.False(Townspeople.IsInSight(walker.Place), $"at {walker.Place}"));
            Assert.All(now, walker => Assert.True(walker.Stuck < 1.5, $"at {walker.Place}"));
            before = now;
        }

        static List<Walker> Walkers() => [.. The.Station.place.Map.People.OfType<Walker>()];
    }
}
