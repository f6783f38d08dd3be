using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class FuelTests : StationTest
{
    const float Price = 1.3f, LoadPrice = 20;
    const int FirstFuel = 50, FirstMoney = 40, Load = 25;

    static FuelManager Fuel => FuelManager.Instance!;
    static CarManager Traffic => CarManager.Instance!;
    static SimulationPlayer Owner => SimulationSceneComponents.Instance!.playerComponents.playerScript;
    static DayNightCycle Day => SimulationSceneComponents.Instance!.dayNightCycle;
    static float Money => SimulationGameComponents.Instance!.moneyManager.money;

    static GasPomp Nozzle(FuelType type) => ActiveSet<Pump>.First(_ => true)!.gasPomps[(int)type];

    Car WaitForCar()
    {
        Assert.True(Player.Until(() => Traffic.Cars.Any(car => car.WantsFuel), 60));
        return Traffic.Cars.First(car => car.WantsFuel);
    }

    void UseThing(Node thing)
    {
        Player.Aim(thing.WorldPosition);
        Player.Use();
        Player.Wait(0.5);
    }

    /// <summary>Whatever the moment, each litre is in the tanks, in the tanker, in a car that still owes it, or paid for.</summary>
    [Fact]
    public void PowerCutsNeitherLoseNorDoubleALitre()
    {
        var luck = new Chance(3, "cuts");
        var orders = 0;
        for (var visit = 0; visit < 25; visit++)
        {
            Day.stopTimer = true;
            for (var end = Player.App.Game.Now + luck.Between(3, 30); Player.App.Game.Now < end;)
            {
                Player.Wait(0.5);
                orders += Work() ? 1 : 0;
            }
            Player.Kill();
            Player.ComeBack();
            Player.WaitForStation();
            Assert.True(Traffic.PersistenceReady);

            var sold = (Money - FirstMoney + orders * LoadPrice) / Price;
            Assert.Equal(MathF.Round(sold), sold, 0.01f);
            var aboard = Fuel.truck.load + Traffic.Cars.Where(car => !car.isLeaving).Sum(car => car.currentFuelAmount);
            Assert.Equal(FirstFuel + orders * Load, Fuel.currentFuel + aboard + (int)MathF.Round(sold));
        }
        Assert.True(orders > 1 && Money > FirstMoney + 20, $"{orders} orders, ${Money}");
    }

    /// <summary>Somebody who does it all. True when he ordered fuel.</summary>
    static bool Work()
    {
        var pump = ActiveSet<Pump>.First(_ => true)!;
        pump.counter.TryStaff(Traffic);
        pump.counter.ServeNext();
        if (pump.currentCar.Alive() is { WantsFuel: true, fuelPlace: { gasPomp: null } filler })
            filler.FillFromWorker(Nozzle(filler.type));
        if (Fuel.truck.IsWaitingForFuelService)
            ActiveSet<FuelStorageFuelPlace>.First(_ => true)!.FillFromWorker(ActiveSet<TruckPump>.First(_ => true)!);
        if (Fuel.currentFuel > 20 || Money < LoadPrice || !Fuel.truck.IsTruckAvailableForOrder())
            return false;
        var cart = OrderComponents.Instance!.orderCartManager;
        cart.AddNewOrder(Catalogue.Find("Fuel 25 L")!);
        cart.GiveOrders();
        return true;
    }

    [Fact]
    public void NozzleAlwaysComesHome()
    {
        var car = WaitForCar();
        var wrong = Nozzle(car.fuelPlace!.type == FuelType.Red ? FuelType.Blue : FuelType.Red);
        void Take()
        {
            Player.WalkTo(Player.PlaceOf("pump-1-stand"));
            UseThing(wrong.Node);
            Assert.Equal(wrong.Node, Owner.gasPomp);
        }
        void ExpectHome()
        {
            Assert.Null(Owner.gasPomp);
            Player.Wait(1);
            Assert.True(wrong.isHavePomp);
            Assert.False(SimulationSceneComponents.Instance!.pumpButtons.Active);
        }

        Take();
        UseThing(car.fuelPlace.Node);
        Assert.Contains("Wrong fuel type.", Player.Texts());
        ExpectHome();

        Take();
        Player.WalkTo(new(5, 0, -9));
        Assert.Contains("Too far from pump.", Player.Texts());
        ExpectHome();

        Take();
        Player.Tap("X");
        ExpectHome();

        Take();
        Player.Tap("Tab");
        Player.Wait(0.3);
        Player.Tap("Escape");
        ExpectHome();

        // In a car that vanishes.
        Nozzle(car.fuelPlace.type).GetPumpFromWorker(Traffic.Node);
        Assert.True(car.fuelPlace.FillFromWorker(Nozzle(car.fuelPlace.type)));
        Player.Wait(3);
        car.Node.Destroy();
        Player.Wait(1);
        Assert.True(Nozzle(car.fuelPlace.type).isHavePomp);
    }

    [Fact]
    public void DryStationWithoutMoneyCanStillEndItsDay()
    {
        var car = WaitForCar();
        SimulationGameComponents.Instance!.moneyManager.IncreaseMoneyAndWrite(-Money, Vector3.Zero, false, false, "test");
        Fuel.AddFuel(3 - Fuel.currentFuel);
        car.fuelPlace!.FillFromWorker(Nozzle(car.fuelPlace.type));
        Day.DebugSetHour(21.9f);
        Assert.True(Player.Until(() => Day.dayPart == DayNightCycle.DayParts.End, 10));
        car.lastPump!.counter.TryStaff(Traffic);
        Assert.True(Player.Until(() => car.lastPump.counter.ServeNext(), 40), "He pays for the three litres he got.");
        Assert.Equal(3 * Price, Money, 0.001f);
        Assert.True(Player.Until(() => !Traffic.HasCarAwaitingService, 20));
    }

    [Theory]
    [InlineData("[{\"Template\":")]
    [InlineData("[{\"Template\":\"spaceship\",\"Road\":\"fuel-road-1\",\"Distance\":1e9,\"Driver\":99,\"Paint\":-4,\"Need\":10},{\"Road\":\"nowhere\",\"Litres\":7}]")]
    public void DamagedTrafficDoesNotKeepTheStationShut(string saved)
    {
        Player.App.Store.Set("StationTraffic", saved);
        Player.App.Store.Save();
        Player.Kill();
        Player.ComeBack();
        Player.WaitForStation();
        Assert.True(Traffic.PersistenceReady);
        WaitForCar();
    }
}
