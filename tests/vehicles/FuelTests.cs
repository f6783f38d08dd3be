using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class FuelTests : StationTest
{
    const float Price = 1.3f, LoadPrice = 20;
    const int FirstFuel = 50, FirstMoney = 40, Load = 25;

    static FuelManager Fuel => The.Fuel;
    static CarManager Traffic => The.Traffic;
    static SimulationPlayer Owner => The.Player.playerScript;

    static GasPomp Nozzle(FuelType type) => ActiveSet<Pump>.First()!.gasPomps[(int)type];
    static TruckPump Hose => ActiveSet<TruckPump>.First()!;
    static FuelStorageFuelPlace Inlet => ActiveSet<FuelStorageFuelPlace>.First()!;

    static void Order(int litres) => Fuel.truck.StartFuelOrderTravel([new(Catalogue.Find($"Fuel {litres} L")!) { count = 1 }]);

    Car WaitForCar()
    {
        Assert.True(Player.Until(() => Traffic.Cars.Any(car => car.WantsFuel), 60));
        return Traffic.Cars.First(car => car.WantsFuel);
    }

    /// <summary>At any moment, each litre is in the tanks, in the tanker, in a car that still owes it, or paid for.</summary>
    [Fact]
    public void PowerCutsNeitherLoseNorDoubleALitre()
    {
        var luck = new Chance(3, "cuts");
        var orders = 0;
        for (var visit = 0; visit < 25; visit++)
        {
            The.Day.HoldTimer();
            for (var end = Player.App.Game.Now + luck.Between(3, 30); Player.App.Game.Now < end;)
            {
                Player.Wait(0.5);
                orders += Work() ? 1 : 0;
            }
            Player.LosePower();

            var sold = (The.Cash.currencyAmount - FirstMoney + orders * LoadPrice) / Price;
            Assert.Equal(Math.Round(sold), sold, 0.01);
            var aboard = Fuel.truck.load + Traffic.Cars.Where(car => !car.isLeaving).Sum(car => car.currentFuelAmount);
            Assert.Equal(FirstFuel + orders * Load, Fuel.currentFuel + aboard + (int)Math.Round(sold));
        }
        Assert.True(orders > 1 && The.Cash.currencyAmount > FirstMoney + 20, $"{orders} orders, ${The.Cash.currencyAmount}");
    }

    /// <summary>Does all the work at the station. Returns true if this ordered fuel.</summary>
    static bool Work()
    {
        Crew.ServeDrivers();
        Crew.FillCars();
        Crew.UnloadTanker();
        if (Fuel.currentFuel > 20 || The.Cash.currencyAmount < LoadPrice || !Fuel.truck.IsTruckAvailableForOrder())
            return false;
        var cart = The.Orders.orderCartManager;
        cart.AddNewOrder(Catalogue.Find("Fuel 25 L")!);
        cart.GiveOrders();
        return true;
    }

    [Fact]
    public void NozzleAlwaysReturnsToItsHolster()
    {
        var car = WaitForCar();
        var wrong = Nozzle(car.fuelPlace!.type == FuelType.Red ? FuelType.Blue : FuelType.Red);
        void Take()
        {
            Player.WalkTo(Player.PlaceOf("pump-1-stand"));
            Player.UseThing(wrong.Node);
            Assert.Equal(wrong.Node, Owner.gasPomp);
        }
        void ExpectInHolster()
        {
            Assert.Null(Owner.gasPomp);
            Player.Wait(1);
            Assert.True(wrong.isHavePomp);
            Assert.False(The.Station.pumpButtons.Active);
        }

        Take();
        Player.UseThing(car.fuelPlace.Node);
        Assert.Contains("Wrong fuel type.", Player.Texts());
        ExpectInHolster();

        Take();
        Player.WalkTo(new(5, 0, -9));
        Assert.Contains("Too far from pump.", Player.Texts());
        ExpectInHolster();

        Take();
        Player.Use(); // the player still looks at the holster
        ExpectInHolster();

        Take();
        Player.Tap("X");
        ExpectInHolster();

        Take();
        Player.Tap("Tab");
        Player.Wait(0.3);
        Player.Tap("Escape");
        ExpectInHolster();

        // The nozzle is in a car that is destroyed.
        Nozzle(car.fuelPlace.type).GetPumpFromWorker(Traffic.Node);
        Assert.True(car.fuelPlace.FillFromWorker(Nozzle(car.fuelPlace.type)));
        Player.Wait(3);
        car.Node.Destroy();
        Player.Wait(1);
        Assert.True(Nozzle(car.fuelPlace.type).isHavePomp);
    }

    [Fact]
    public void OnlyThingsThatThePlayerCanUseLightUp()
    {
        var pump = ActiveSet<Pump>.First()!;
        var (red, blue) = (Nozzle(FuelType.Red), Nozzle(FuelType.Blue));
        string Aimed(Vector3 feet, Vector3 at)
        {
            Owner.PlaceAt(feet with { Y = 0.1f }, 0);
            Player.Aim(at);
            return The.Player.rayController.interactableObjectLooking?.Node.Name ?? "";
        }
        Vector3 Beside(float x, float z) => pump.Node.ToWorld(new(x, 0, z));
        Assert.Equal(red.Node.Name, Aimed(Beside(-1.6f, 1), pump.Node.ToWorld(new(0, 0.9f, 0))));
        Assert.Equal(blue.Node.Name, Aimed(Beside(1.6f, 1), pump.Node.ToWorld(new(0, 0.9f, 0))));
        Assert.Equal("", Aimed(Beside(0, 7.6f), red.Node.WorldPosition)); // the next step back would be too far
        Player.Use();
        Assert.Equal("Come a little closer.", The.Toasts.Shown);

        Aimed(Beside(0, 2), red.Node.WorldPosition);
        red.Interact();
        Player.Wait(0.5);
        Assert.Equal("Red holster", Aimed(Beside(0, 2), pump.Node.Part("Red hook").WorldPosition));
        Aimed(Beside(0, 2), blue.Node.WorldPosition + Vector3.UnitY * 0.7f);
        Assert.Null(The.Player.rayController.Refusal);
        Assert.Equal("", Aimed(Beside(0, 2), blue.Node.WorldPosition));
        Player.Use();
        Assert.Equal("Put the nozzle back first.", The.Toasts.Shown);
        red.PutBack();

        Order(Load);
        Fuel.truck.SetToStationFast();
        Assert.True(Player.Until(() => Fuel.truck.IsWaitingForFuelService, 10));
        var tank = Inlet.Node.InParents<FuelStorage>()!.Node;
        Aimed(tank.ToWorld(new(3, 0, 0)), Hose.Node.WorldPosition);
        Hose.Interact();
        foreach (var side in (Vector3[])[new(3, 0, 0), new(-3, 0, 0), new(0, 0, 3), new(0, 0, -3)])
            Assert.Equal("Inlet", Aimed(tank.ToWorld(side), tank.ToWorld(Vector3.UnitY)));
    }

    [Fact]
    public void DayCanEndWithoutFuelAndMoney()
    {
        var car = WaitForCar();
        SetCash(0);
        Fuel.AddFuel(3 - Fuel.currentFuel);
        car.fuelPlace!.FillFromWorker(Nozzle(car.fuelPlace.type));
        The.Day.DebugSetHour(21.9f);
        Assert.True(Player.Until(() => The.Day.dayPart == DayNightCycle.DayParts.End, 10));
        car.lastPump!.counter.TryStaff(Traffic);
        Assert.True(Player.Until(() => car.lastPump.counter.ServeNext(), 40), "The driver doesn't pay for the three litres they got.");
        Assert.Equal(3 * Price, The.Cash.currencyAmount, 0.001f);
        Assert.True(Player.Until(() => !Traffic.Cars.Any(car => car.AwaitsService), 20));
    }

    [Fact]
    public void CarKeepsItsNozzleUntilThereIsFuelAgain()
    {
        var car = WaitForCar();
        The.Day.HoldTimer();
        Fuel.AddFuel(3 - Fuel.currentFuel);
        car.fuelPlace!.FillFromWorker(Nozzle(car.fuelPlace.type));
        Order(Load);
        var ordered = Player.App.Game.Now;
        Assert.True(Player.Until(() => Fuel.truck.IsWaitingForFuelService, 60));
        Assert.InRange(Player.App.Game.Now - ordered, 39, 45);
        Assert.Equal(3, car.currentFuelAmount);
        Assert.Contains("OUT OF FUEL", Player.Texts());

        Player.WalkTo(Player.PlaceOf("truck-nozzle-stand"));
        Player.UseThing(Hose.Node);
        Player.WalkTo(Inlet.workerPoint.WorldPosition);
        Player.UseThing(Inlet.Node);
        Assert.True(Player.Until(() => car.driver != null, 15));
        Assert.Equal(Load + 3 - car.needFuelAmount, Fuel.currentFuel);

        // The tanker finishes its way out of town before it brings the next order.
        Assert.Equal(Truck.TruckState.Leaving, Fuel.truck.GetTruckState);
        Order(Load);
        Player.Wait(1);
        Assert.True(Fuel.truck.Body.Active);
        Assert.True(Player.Until(() => Fuel.truck.IsWaitingForFuelService, 45));
    }

    [Fact]
    public void TankerWaitsForRoomAndUnplugsWhenTheTankIsPickedUp()
    {
        Order(100);
        Fuel.truck.SetToStationFast();
        Assert.True(Player.Until(() => Fuel.truck.IsWaitingForFuelService, 10));
        Inlet.FillFromWorker(Hose);
        Player.Wait(12);
        Assert.Equal((100, FirstFuel), (Fuel.currentFuel, Fuel.truck.load));
        Assert.False(Fuel.truck.IsTruckAvailableForOrder());
        Fuel.AddFuel(-10);
        Player.Wait(2);
        Assert.Equal((100, FirstFuel - 10), (Fuel.currentFuel, Fuel.truck.load));

        Inlet.Node.InParents<TakeFurnitureBack>()!.TakeFurniture();
        Player.Wait(1);
        Assert.True(Fuel.truck.IsWaitingForFuelService);
    }

    [Fact]
    public void FuelThatNoLongerFitsIsSoldWithItsTank()
    {
        var tank = Furnitures.Make(Furnitures.FurnitureTypes.FuelStorage);
        var yard = PlacementArea.For(tank.type).First();
        yard.Take(tank, yard.FreeSpots(tank)[0]);
        FillTanks();
        Player.Wait(0.5);
        Assert.Contains("200/200", Player.Texts());
        Assert.Single(tank.Node.InChildren<TakeFurnitureBack>()).TakeFurniture();
        Player.Wait(0.5);
        Assert.Contains("+$150.00", Player.Texts());
        var cash = The.Cash.currencyAmount;
        The.Station.objectPlacer.Sell();
        Player.Wait(0.5);
        Assert.Contains("100/100", Player.Texts());
        Assert.Equal(cash + tank.data.unitSalePrice + 100 * 0.75f, The.Cash.currencyAmount, 0.01);
    }

    [Fact]
    public void OnlyTheTankerMovesWhileTheStationIsPaused()
    {
        var car = WaitForCar();
        car.fuelPlace!.FillFromWorker(Nozzle(car.fuelPlace.type));
        Order(Load);
        Player.Wait(3);
        PlayerVisit.IsInside = true;
        Player.Wait(0.1);
        var before = Traffic.Cars.Select(each => (each.pathFollower.distanceTravelled, each.currentFuelAmount)).ToList();
        Player.Wait(45);
        Assert.True(Fuel.truck.IsWaitingForFuelService);
        Assert.Equal(before, Traffic.Cars.Select(each => (each.pathFollower.distanceTravelled, each.currentFuelAmount)));

        var tanker = Fuel.truck.Body.Get<PathFollower>()!;
        var inside = Traffic.SpawnCar(tanker.road!, tanker.distanceTravelled - 2);
        PlayerVisit.IsInside = false;
        Player.Wait(0.03); // the clock runs from the next frame on
        Assert.False(inside.pathFollower.Footprint.Meets(Fuel.truck.Body.Get<PathFollower>()!.Footprint));
        Assert.True(Player.Until(() => car.isFuelFull, 10));
    }

    [Fact]
    public void DriverIsBackAtTheCounterWithTheSameBillAfterARestart()
    {
        var car = WaitForCar();
        car.fuelPlace!.FillFromWorker(Nozzle(car.fuelPlace.type));
        Assert.True(Player.Until(() => car.driver != null, 15));
        Player.Wait(1);
        Player.LosePower();
        var again = Traffic.Cars.Single(each => each.id == car.id);
        Assert.Equal((car.Bill, car.driverIndex, car.paint), (again.Bill, again.driverIndex, again.paint));
        Assert.InRange(Geometry.FlatDistance(again.driver!.Node.WorldPosition, again.lastPump!.paymentLine.GetLinePosition(1)), 0, 0.3f);
    }

    [Fact]
    public void DriverPaysWhatThePumpShowedAfterThePriceChanged()
    {
        var car = WaitForCar();
        var pylon = Station.Part("price-pylon");
        car.fuelPlace!.FillFromWorker(Nozzle(car.fuelPlace.type));
        Player.Wait(2);
        Catalogue.Find("Fuel 25 L")!.unitSalePrice = 1.55f;
        Assert.True(Player.Until(() => car.driver != null, 15));
        Assert.Contains("$1.55", Shown(pylon));
        Assert.Contains($"${car.needFuelAmount * Price:0.00}", Shown(car.lastPump!.Node));

        Assert.True(Player.Until(() => car.lastPump.counter.currentAI != null, 30));
        Assert.True(new Shopkeeper(Player).ServeSomebody());
        Assert.Equal(FirstMoney + car.needFuelAmount * Price, The.Cash.currencyAmount, 0.001f);

        static IEnumerable<string> Shown(Node sign) =>
            sign.Below().OfType<Label>().Where(label => label.IsActive).Select(label => label.Text);
    }

    /// <summary>The traffic file contains car 5 with 2 of its 10 litres. It may be older or newer than the ledger.</summary>
    [Theory]
    [InlineData("", 2, false, 0)]
    [InlineData("6|5:7", 7, false, 0)]
    [InlineData("6|5:10 p", 10, true, 0)]
    [InlineData("6|", null, false, 0)]
    [InlineData("5|", 0, false, 0)]
    [InlineData("9|5:2;7:4;8:12 p", 2, false, 4)]
    public void LedgerOverridesTheTrafficFile(string ledger, int? litres, bool paid, int returned)
    {
        Player.App.Store.Set("StationTraffic.Ledger.v1", ledger);
        Player.App.Store.Save();
        new SavedTraffic(1, [new(5, "van", 1, "fuel-road-1", 0, true, 1, FuelType.Blue, 10, 2, Price, false)], []).Write();
        Player.LosePower();
        var car = Traffic.Cars.SingleOrDefault(each => each is { id: 5, template: "van" });
        Assert.Equal((litres, paid, FirstFuel + returned), (car?.currentFuelAmount, car?.isLeaving ?? false, Fuel.currentFuel));
    }

    [Theory]
    [InlineData("{\"cars\":[{\"template\":")]
    [InlineData("{\"cars\":[null],\"customers\":[]}")]
    [InlineData("""
        {"cars":[{"id":7,"road":"nowhere"},
        {"id":9,"template":"spaceship","road":"fuel-road-1","distance":1e9,"driver":99,"paint":-4}],"customers":[{"car":3}]}
        """)]
    public void LitresReturnToTheTanksIfTheTrafficFileIsDamaged(string saved)
    {
        Player.App.Store.Set("StationTraffic.Ledger.v1", "8|7:6");
        Player.App.Store.Save();
        File.WriteAllText(SavedTraffic.PathIn(Player.Data), saved);
        Player.LosePower();
        Assert.Equal(FirstFuel + 6, Fuel.currentFuel);
        WaitForCar();
    }
}
