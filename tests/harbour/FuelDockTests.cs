using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using static Tollaven.MarinaBoat;

namespace Tollaven.Tests;

public sealed class FuelDockTests : StaffTest
{
    static MarinaFuelDock Dock => MarinaFuelDock.Active!;

    public FuelDockTests() => StationExpansions.Grant(StraitArea.Id);

    MarinaBoat MooredBoat()
    {
        Assert.True(Until(() => Dock.line is [{ stage: Stage.Waiting }, ..], 60));
        return Dock.line[0];
    }

    MarinaBoat BoatWithANozzleIn()
    {
        var boat = MooredBoat();
        Assert.True(boat.FillFromWorker(Dock.PumpFor(boat)!.Nozzle));
        return boat;
    }

    [Fact]
    public void ThePlayerFillsABoatWhichPaysForItsLitresAndLeaves()
    {
        Player.WalkTo(new(31.6f, 0, 58.8f));
        var boat = MooredBoat();
        var (pump, cash, fuel) = (Dock.PumpFor(boat)!, The.Cash.currencyAmount, Fuel.currentFuel);
        Player.UseThing(pump.Nozzle.Node);
        Player.UseThing(boat.Filler);
        Assert.Equal(Stage.Filling, boat.stage);
        Assert.Null(Nozzle.InPlayersHand);

        Assert.True(Until(() => boat.Litres == 5, 6));
        Assert.Equal(5, pump.Reading!.Value.Litres);
        Assert.True(Until(() => boat.IsDestroyed, 60));
        Assert.True(pump.Nozzle.isHavePomp);
        Assert.Equal(fuel - boat.Need, Fuel.currentFuel);
        Assert.Equal(Money.Cents(cash) + Money.Cents(boat.Need * FuelManager.GetFuelUnitPrice()), Money.Cents(The.Cash.currencyAmount));
        Assert.Equal((1, 1), (Dock.Fills, The.Stars.exp));
    }

    [Fact]
    public void ANozzleWithTheWrongFuelReturnsAndTheBoatKeepsWaiting()
    {
        Player.WalkTo(new(31.6f, 0, 58.8f));
        var boat = MooredBoat();
        // The hoses of the forecourt don't reach the dock, so this test needs a nozzle of its own.
        var hook = Dock.Add(new Node("Test pump").At(new(31, 0, 58))).Add(new Node("Hook").At(Vector3.UnitY));
        var node = Nozzle.Hang("Red nozzle", hook, FuelType.Red.Colour());
        var red = node.Add(new GasPomp(node, hook, FuelType.Red) { hoseReach = 8 });
        red.Interact();
        Player.UseThing(boat.Filler);
        Assert.Contains("Wrong fuel type.", Player.Texts());
        Assert.True(Until(() => red.isHavePomp, 2));
        Assert.Equal(Stage.Waiting, boat.stage);
    }

    [Fact]
    public void FillingGoesOnOnceTheTanksAreRefilledAndIsPaidInFull()
    {
        Fuel.AddFuel(7 - Fuel.currentFuel);
        var (boat, cash) = (BoatWithANozzleIn(), The.Cash.currencyAmount);
        Player.Wait(20);
        Assert.Equal((7, Stage.Filling), (boat.Litres, boat.stage));
        Fuel.AddFuel(30);
        Assert.True(Until(() => boat.stage == Stage.Leaving, 25));
        Assert.Equal(cash + boat.Need * FuelManager.GetFuelUnitPrice(), The.Cash.currencyAmount, 0.01);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AfterAPowerCutFuelIsPaidForOrBackInTheTanks(bool afterPaying)
    {
        var (boat, cash, fuel) = (BoatWithANozzleIn(), The.Cash.currencyAmount, Fuel.currentFuel);
        Assert.True(Until(() => afterPaying ? Dock.Fills == 1 : boat.Litres == 11, 30));
        var sold = afterPaying ? boat.Need : 0;
        Player.LosePower().LosePower();
        Assert.Equal(fuel - sold, Fuel.currentFuel);
        Assert.Equal(cash + sold * FuelManager.GetFuelUnitPrice(), The.Cash.currencyAmount, 0.01);
    }

    [Fact]
    public void TheAttendantLeavesABoatToThePlayerAndFillsTheNext()
    {
        var first = MooredBoat();
        Dock.Attendant.BeginShift("free");
        Await(Dock.Attendant, WorkerState.GoingToPump, 10);
        BoatWithANozzleIn();
        Await(Dock.Attendant, WorkerState.GoingToWaitPoint, 1);
        Assert.True(Until(() => Dock.Fills == 2, 120));
        Assert.Equal(Stage.Leaving, first.stage);
    }

    [Fact]
    public void TheAttendantLeavesABoatToThePlayerWhoHoldsItsNozzle()
    {
        Player.WalkTo(new(31.6f, 0, 58.8f));
        var boat = MooredBoat();
        Player.UseThing(Dock.PumpFor(boat)!.Nozzle.Node);
        Dock.Attendant.BeginShift("free");
        Player.Wait(20);
        Assert.Equal(Stage.Waiting, boat.stage);
        Player.Tap("X");
        Assert.True(Until(() => boat.stage == Stage.Filling, 20));
    }

    [Fact]
    public void TheKioskIsOpenWhileThePlayerStandsInFrontOfIt()
    {
        var kiosk = Station.InChildren<BoatFuelKiosk>().Single();
        Player.WalkTo(new(22.5f, 0, 57.4f));
        Player.Wait(0.5);
        Assert.Equal(1, kiosk.open);
        Player.WalkTo(new(24, 0, 55));
        Player.Wait(0.6);
        Assert.Equal(0, kiosk.open);
    }
}
