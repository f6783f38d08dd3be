using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using static Tollaven.WorkerState;

namespace Tollaven.Tests;

public sealed class StaffJobTests : StaffTest
{
    static int OnShelves => Cabinets.Sum(cabinet => cabinet.shelves.Sum(shelf => shelf.Count));
    static bool IsAtWork(Worker stocker) => stocker.state is >= OnBoxPoint and <= OnShelf;

    [Fact]
    public void OnlyOneOfTwoStockersFetchesTheBox()
    {
        var bed = new WorkerRoomRest(new(new(-16.95f, 0.97f, -6.1f), 90), new(-16.3f, 0.42f, -5));
        var other = new StockerWorker(StockerWorker.Data with { name = "Worker_Other" }, new(new(-5, 0.42f, -6), 0), bed,
            Box.Around(default, new(100)));
        Station.Add(Worker.Make(other));
        var goods = Boxes.Single().Count;
        other.BeginShift("free");
        Stocker.BeginShift("free");
        Assert.True(Until(() =>
        {
            Assert.False(IsAtWork(other) && IsAtWork(Stocker));
            return Boxes.Count == 0;
        }, 60));
        Assert.Equal(goods, OnShelves);
    }

    [Fact]
    public void WorkersLeaveToThePlayerWhatThePlayerTakesFirst()
    {
        Stocker.BeginShift("free");
        Await(Stocker, OnBoxPoint);
        var box = Boxes.Single();
        box.TakenToPlayersHand();
        Await(Stocker, GoingToWaitPoint, 0.1);
        Player.Wait(1);
        Assert.Equal(box, The.Player.playersCurrentProductBoxInHand);
        Player.Tap("Q");
        Await(Stocker, OnShelf);

        Fueler.BeginShift("free");
        Await(Fueler, OnPump);
        var pump = ActiveSet<Pump>.First()!;
        Player.Hover(pump.workerPoint.WorldPosition + Vector3.UnitZ, 0, 0);
        var nozzle = pump.NozzleFor(pump.currentCar!.fuelPlace!.type);
        nozzle.Interact();
        Await(Fueler, GoingToWaitPoint, 0.1);
        Player.Wait(5);
        Assert.Equal(nozzle, Nozzle.InPlayersHand);
        Player.Tap("X");
        Await(Fueler, OnCar, 15);
    }

    [Theory]
    [InlineData("Worker_Fueler", true)]
    [InlineData("Worker_Fueler_1", false)] // this attendant's own counter has no pump yet
    public void AnAttendantHelpsAtThePumpsOfTheOtherCounter(string name, bool hasAllPumps)
    {
        if (hasAllPumps)
            Debug("Open_Pumps");
        else
            Fueler.BeginShift("free");
        var worker = Worker.Named(name)!;
        worker.BeginShift("free");
        float Far(Vector3 place) => Vector3.Distance(place, worker.Node.WorldPosition);
        var pump = ActiveSet<Pump>.First()!;
        Assert.True(Until(() => worker.state == OnCar &&
            (pump = ActiveSet<Pump>.Snapshot([]).MinBy(pump => Far(pump.Node.WorldPosition))!).counter.attendant != worker, 150));
        Assert.Null(pump.currentCar!.Get<WaitingCar>()!.Call(calledBefore: true));
        Assert.True(Until(() => worker.state == OnPaymentLine && Far(pump.counter.StaffPoint.Place) < 1, 150));
        Assert.Null(pump.counter.line.FirstCustomer!.Get<WaitingCustomer>()!.Call(calledBefore: true));
    }

    [Fact]
    public void NozzleReturnsToItsHolsterWhenTheCarLeaves()
    {
        Fueler.BeginShift("free");
        Await(Fueler, GoingToCar);
        var pump = ActiveSet<Pump>.First()!;
        pump.currentCar!.Leave();
        Player.Wait(1);
        Assert.True(Fueler.Hands.IsEmpty);
        Assert.All(pump.gasPomps, nozzle => Assert.True(nozzle.isHavePomp));
    }

    [Fact]
    public void CashierMakesRoomForThePlayerAndFinishesTheirCustomer()
    {
        MarketArea.FillShelves();
        var register = The.Station.servicePoint;
        Cashier.BeginShift("free");
        Assert.True(Until(() => !register.line.IsEmpty && Cashier.state == OnCashierPoint && register.MayEnter, 120));
        register.Enter();
        Await(Cashier, OnWaitPoint, 5);
        var cash = The.Cash.currencyAmount;
        Player.Wait(10);
        Player.Tap("E");
        Assert.Equal(cash, The.Cash.currencyAmount);

        // The player doesn't move out of the cashier's place.
        Player.Tap("Escape");
        Assert.True(Until(() => The.Cash.currencyAmount > cash, 12));
    }

    [Fact]
    public void ThePlayerIsNotToldToWaitForAnAttendantWhoHasNoFuel()
    {
        The.Customers.On = false;
        Fueler.BeginShift("free");
        Assert.True(Until(() => The.Traffic.Cars.Any(car => car.WantsFuel), 60));
        Fuel.truck.StartFuelOrderTravel([new(Catalogue.Find("Fuel 25 L")!) { count = 1 }]);
        Fuel.AddFuel(-Fuel.currentFuel);
        Assert.True(Until(() => Fuel.truck.IsWaitingForFuelService, 90));
        The.Day.DebugSetHour(21.9f);
        Assert.True(Until(() => The.Day.dayPart == DayNightCycle.DayParts.End, 10));
        Assert.Equal("A car is waiting for fuel. Fill it up to end the day.", Answer());
        Fuel.AddFuel(50);
        Assert.Equal("Your team is still serving customers. Wait for them to end the day.", Answer());

        string Answer()
        {
            Player.Tap("N");
            Player.Wait(0.2);
            return The.Toasts.Shown;
        }
    }

    [Fact]
    public void WhileThePlayerHasTheNozzleTheCarIsNotLeftToTheAttendant()
    {
        Fueler.BeginShift("free");
        var pump = ActiveSet<Pump>.First()!;
        Player.WalkTo(Player.PlaceOf("pump-1-stand"));
        pump.NozzleFor(FuelType.Red).Interact();
        Assert.True(Until(() => pump.currentCar is { WantsFuel: true, fuelPlace.type: FuelType.Red }, 200));
        var waiting = pump.currentCar!.Node.Get<WaitingCar>()!;
        Player.Wait(5);
        Assert.False(waiting.IsLeftToStaff);
        Player.Tap("X");
        Assert.True(waiting.IsLeftToStaff);
    }

    [Fact]
    public void TheCashierReachesTheTillWhereverThePlayerStandsBehindIt()
    {
        The.Customers.On = false;
        Cashier.BeginShift("free");
        Await(Cashier, OnCashierPoint);
        var (post, walker) = (The.Station.servicePoint.StaffPoint.Place, Cashier.Node.Get<Walker>()!);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(0, 0), (-0.2f, 0), (-0.4f, 0), (-0.2f, 0.2f), (-0.4f, 0.2f), (-0.6f, 0.4f)])
        {
            The.Player.playerScript.PlaceAt(post + new Vector3(x, 0, z), 180);
            walker.PlaceAt(new(-2, post.Y, -6.5f));
            Player.Wait(0.1);
            Await(Cashier, OnCashierPoint, 9);
        }
    }

    [Theory]
    [InlineData(GoingToShelf)]
    [InlineData(OnShelf)]
    public void BoxIsCarriedBackIfItsShelfDisappears(WorkerState step)
    {
        var (goods, lay) = (Holdings.Now.Goods, Boxes.Single().Node.WorldPosition);
        Stocker.BeginShift("free");
        Await(Stocker, step);
        Player.Wait(0.9);
        var shelf = Cabinets.Single(cabinet => cabinet.orderItemDatasForShelves.Contains(Boxes.Single().data));
        shelf.UnSave();
        Await(Stocker, OnWaitPoint, 30);
        Assert.True(Stocker.Hands.IsEmpty);
        Assert.True(Vector3.Distance(lay, Boxes.Single().Node.WorldPosition) < 1.5f);

        shelf.Save();
        Assert.True(Until(() => Boxes.Count == 0, 30));
        Assert.Equal(goods, Holdings.Now.Goods);
    }

    [Fact]
    public void ABoxThatIsNotEmptyYetAlwaysReturnsToItsExactPlace()
    {
        const int Rounds = 5;
        The.Customers.On = false;
        MarketArea.FillShelves();
        var box = Boxes.Single();
        box.Node.WorldRotation = Geometry.Turn(35);
        Player.Wait(1);
        var (place, goods) = (box.Node.WorldPosition, box.Count);
        Stocker.BeginShift("free");
        for (var round = 1; round <= Rounds; round++)
        {
            var sold = Cabinets.SelectMany(cabinet => cabinet.shelves).First(shelf => shelf.data == box.data).Items().Last();
            sold.currentShelf!.GetItem(sold);
            sold.Node.Destroy();
            Await(Stocker, OnShelf, 30);
            if (round == Rounds)
            {
                Station.Add(ProductBox.Make(Catalogue.Find("Cola")!).Node.At(place));
                place.Y += box.Size.Y;
            }
            Await(Stocker, OnWaitPoint, 30);
            Assert.Equal(goods - round, box.Count);
            var off = Vector3.Distance(place, box.Node.WorldPosition);
            Assert.True(off < 0.05f, $"After round {round}, the box is {off} m away from its place.");
            Assert.Equal(35, box.Node.WorldRotation.Yaw(), 1f);
        }
    }

    [Fact]
    public void ABoxThatTippedOverIsPutUpright()
    {
        The.Customers.On = false;
        MarketArea.FillShelves();
        var box = Boxes.Single();
        box.PlaceInOtherBoxesPosition(new(-3, 0.7f, -12), Geometry.Turn(20, 0, 180));
        Player.Wait(2);
        Assert.Equal(-1, box.Node.WorldRotation.Up().Y, 0.01f);
        var sold = Cabinets.SelectMany(cabinet => cabinet.shelves).First(shelf => shelf.data == box.data).Items().Last();
        sold.currentShelf!.GetItem(sold);
        sold.Node.Destroy();
        Stocker.BeginShift("free");
        Await(Stocker, OnShelf, 30);
        Await(Stocker, OnWaitPoint, 30);
        Assert.Equal(1, box.Node.WorldRotation.Up().Y, 0.01f);
        Assert.InRange(Geometry.FlatDistance(new(-3, 0, -12), box.Node.WorldPosition), 0, 0.05f);
    }

    [Fact]
    public void StockerEmptiesBoxesUntilTheShelvesAreFull()
    {
        AddCash(500);
        Order("Chips", 9);
        Order("Cola", 9);
        The.Customers.On = false;
        var goods = Holdings.Now.Goods;
        Stocker.BeginShift("free");
        Assert.True(Until(() => Boxes.Count > 1, 90));
        Assert.True(Until(() => Stocker.state == OnWaitPoint &&
            !Boxes.Exists(box => Cabinets.Exists(cabinet => cabinet.IsProductPlaceable(box.data.itemType))), 400));
        Assert.Equal(goods, Holdings.Now.Goods);
    }

    [Fact]
    public void EveryProductGetsABoardBeforeAnyOtherGetsASecondOne()
    {
        string[] snacks = ["Chips", "Chocolate Bar", "Cookies", "Potato Chips"];
        Debug("level", "4");
        AddCash(500);
        The.Customers.On = false;
        foreach (var snack in snacks)
            Order(snack);
        Assert.True(Until(() => snacks.All(snack => Boxes.Exists(box => box.data.itemName == snack)), 90));
        Stocker.BeginShift("free");
        Until(() => false, 120);
        var shelf = Cabinets.Single(cabinet => cabinet.orderItemDatasForShelves.Exists(product => product.itemName == "Chips"));
        Assert.Equal(snacks, shelf.shelves.Select(board => board.data?.itemName).Order());
    }

    [Fact]
    public void StockerEmptiesEachBoxWhileBoardsAreFree()
    {
        The.Customers.On = false;
        Order("Chips", 2);
        Order("Cola");
        Assert.True(Until(() => Boxes.Exists(box => box.data.itemName == "Cola") && Boxes.Count >= 3, 90));
        Stocker.BeginShift("free");
        Assert.True(Until(() =>
        {
            Assert.DoesNotContain(Boxes, box => box.IsResting && box.Count < box.data.itemCount);
            return Boxes.Count == 0;
        }, 150));
    }

    [Fact]
    public void StockerIgnoresABoxBehindAWallAndFetchesOthers()
    {
        var walled = Boxes.Single();
        Station.WalkMap.AddObstacle(walled.Node.WorldPosition, new(3, 3));
        Order("Chips");
        Stocker.BeginShift("free");
        Assert.True(Until(() => OnShelves > 0, 90));
        Assert.False(walled.IsCarried);
    }

    [Fact]
    public void NobodyCallsThePlayerWhileStaffAreOnDutyAndVisitsPauseTheStaff()
    {
        MarketArea.FillShelves();
        Team.ForEach(worker => worker.BeginShift("free"));
        Assert.True(Until(() =>
        {
            Assert.All(Waiting.All([]), each => Assert.Null(each.Call(calledBefore: false)));
            return Cashier.state == CashierAcception;
        }, 120));
        string Moment() =>
            $"{Holdings.Now} {string.Join(' ', Team.Select(each => (each.Node.WorldPosition, each.shift.GetRemainingWorkingTime())))}";
        Player.Travel(exit: false);
        var before = Moment();
        Player.Wait(15);
        Assert.Equal(before, Moment());
    }
}
