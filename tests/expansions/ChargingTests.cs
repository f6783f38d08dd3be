using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using static Tollaven.EvChargingCar;

namespace Tollaven.Tests;

public sealed class ChargingTests : StationTest
{
    static EvChargingStation Lot => EvChargingStation.Active!;
    /// <summary>The bay whose charger comes with the lot.</summary>
    static EvChargingBay Bay => Lot.bays[^1];
    static EvChargePlug Plug => Bay.charger.plug;

    public ChargingTests()
    {
        StationExpansions.Grant(ChargingArea.Id);
        The.Day.HoldTimer();
    }

    EvChargingCar Await(Phase phase)
    {
        Assert.True(Player.Until(() => Bay.Current?.phase == phase, 90), $"It is {Bay.Current?.phase}, not {phase}.");
        return Bay.Current!;
    }

    void TakePlug()
    {
        Player.WalkTo(Bay.pickupPoint + new Vector3(0.6f, 0, 0));
        Player.Aim(Bay.charger.Node.WorldPosition + Vector3.UnitY);
        Player.Use();
        Assert.True(Plug.IsCarried);
    }

    [Fact]
    public void ACarReversesInAndPaysWhenItIsFull()
    {
        var visit = Await(Phase.Waiting);
        Assert.Equal(0, Geometry.AngleTo(visit.Node.Rotation.Yaw(), 270), 1f);
        Assert.Equal(-28.2f, visit.Node.Position.X + visit.Car.pathFollower.Length / 2, 0.05f);
        Assert.NotNull(visit.Call(calledBefore: false));
        Assert.StartsWith("A car is waiting at the charger", visit.Job?.Warning);

        new Shopkeeper(Player).ChargeCar();
        Assert.Equal((Phase.Charging, null), (visit.phase, HandTool.Carried));
        Assert.StartsWith("A car is still charging", visit.Job?.Warning);
        Player.Wait(16);
        Assert.Equal(40, The.Cash.currencyAmount);
        Player.Wait(2);
        Assert.Equal((64, 1, null), (The.Cash.currencyAmount, DayStatistics.Today.Customers, visit.Job));
        Assert.True(Player.Until(() => visit.IsDestroyed && Plug.isHavePomp, 40));
    }

    [Fact]
    public void WhileThePlayerHasThePlugTheCarIsNotLeftToTheAttendant()
    {
        TakePlug();
        StaffArea.Hire(EvChargingWorker.Data.name);
        var visit = Await(Phase.Waiting);
        Player.Wait(5);
        Assert.Equal((Phase.Waiting, false), (visit.phase, visit.IsLeftToStaff));
        Player.Tap("X");
        Assert.True(visit.IsLeftToStaff);
    }

    [Fact]
    public void ThePlugReturnsWhenItIsCarriedTooFarOrPutBack()
    {
        TakePlug();
        Player.WalkTo(new(-20.5f, 0, -13));
        Assert.Contains("Too far from the charger.", Player.Texts());
        Assert.True(Player.Until(() => Plug.isHavePomp, 1));
        TakePlug();
        Player.Use();
        Assert.True(Player.Until(() => Plug.isHavePomp && HandTool.Carried == null, 2));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void APlayerWhoStaysWhereTheyPluggedInACarBlocksNoOtherCar(int number)
    {
        ChargingArea.OpenChargers();
        var bay = Lot.bays[number];
        Player.Stepped = Crew.PlugInCars;
        Assert.True(Player.Until(() => bay.Current?.phase == Phase.Charging, 120));
        Player.WalkTo(bay.plugInPoint);
        Player.Aim(bay.Current!.Port.Node.WorldPosition);
        Player.Hold("W", 0.5); // up to the car
        HashSet<EvChargingBay> served = [];
        Assert.True(Player.Until(() =>
        {
            served.UnionWith(Lot.bays.Where(bay => bay.Current?.phase == Phase.Charging));
            Assert.NotEqual(CarFront.StepAside, The.Toasts.Shown);
            return served.Count == 4 && Lot.Charges >= 6;
        }, 240), $"{served.Count} bays, {Lot.Charges} charges");
    }

    [Fact]
    public void AReversingCarWaitsForThePlayerInItsBay()
    {
        The.Player.playerScript.PlaceAt(new(-29.5f, 0, -7.5f), 270);
        var visit = Await(Phase.Reversing);
        Assert.True(Player.Until(() => The.Toasts.Shown == CarFront.StepAside, 15));
        Player.Wait(5);
        Assert.InRange(visit.Car.pathFollower.Footprint.DistanceTo(The.Player.Feet), 0.5f, 2);
        Assert.Equal(CarFront.StepAside, visit.Job?.Warning);
        Player.WalkTo(Bay.pickupPoint);
        Await(Phase.Waiting);
    }

    [Theory]
    [InlineData(Phase.Reversing, 40)]
    [InlineData(Phase.Charging, 40)]
    [InlineData(Phase.Leaving, 64)]
    public void AfterAPowerCutTheCarLeavesAndHasPaidAtMostOnce(Phase cut, float cash)
    {
        Player.Stepped = Crew.PlugInCars;
        var (id, template) = (Await(cut).Car.id, Bay.Current!.Car.template);
        Player.Stepped = null;
        if (cut != Phase.Leaving)
            Player.Wait(1);
        Player.LosePower();
        var car = The.Traffic.Cars.Single(car => car.id == id);
        Assert.Equal((template, false), (car.template, car.AwaitsService));
        Assert.True(Player.Until(() => car.IsDestroyed, 45));
        Assert.Equal(cash, The.Cash.currencyAmount);
        Await(Phase.Waiting);
    }

    [Fact]
    public void CarsLeaveAFullLotOneByOneWhenSentHomeOrAfterAPowerCut()
    {
        ChargingArea.OpenChargers();
        foreach (var clear in (Action[])[() => Waiting.All([]).ForEach(each => each.SendHome()), () => Player.LosePower()])
        {
            Assert.True(Player.Until(() => Lot.bays.Count(bay => bay.WaitsForPlug) == 3 && Lot.bays[0].Current?.phase == Phase.Reversing ||
                Lot.bays.All(bay => bay.WaitsForPlug), 150));
            Player.Wait(2);
            var ids = Lot.bays.Select(bay => bay.Current!.Car.id).ToList();
            clear();
            Assert.True(Player.Until(() =>
            {
                var prints = The.Traffic.Cars.Where(car => ids.Contains(car.id)).Select(car => car.pathFollower.Footprint).ToList();
                Assert.DoesNotContain(prints, print => prints.Count(other => other.Meets(print)) > 1);
                return prints.Count == 0;
            }, 70));
        }
    }

    [Fact]
    public void ACarThatBlocksTheLaneAfterARestartLeavesFirst()
    {
        ChargingArea.OpenChargers();
        Assert.True(Player.Until(() => Lot.bays.Count(bay => bay.WaitsForPlug) == 4, 150));
        var cars = Lot.bays.Where(bay => bay.WaitsForPlug).Select(bay => bay.Current!.Car).OrderBy(car => car.id).ToList();
        var (last, ids) = (cars[^1], cars.Select(car => car.id).ToList());
        last.Leave();
        Assert.True(Player.Until(() => last.pathFollower.distanceTravelled > 9.5f, 60)); // before the next bay
        Player.Quit();
        Player.ComeBack();
        Assert.True(Player.WaitForStation().Until(() => !The.Traffic.Cars.Any(car => ids.Contains(car.id)), 90));
    }

    [Fact]
    public void TheAttendantServesEveryBayButNeverTakesThePlayersPlug()
    {
        ChargingArea.OpenChargers();
        The.Stars.JumpToLevel(10);
        Player.Wait(1);
        new Shopkeeper(Player).Wake(Lot.attendant);
        Player.Tap("1");
        var visit = Await(Phase.Waiting);
        Assert.Null(visit.Call(calledBefore: false));
        HashSet<EvChargingBay> served = [];
        Assert.True(Player.Until(() =>
        {
            served.UnionWith(Lot.bays.Where(bay => bay.Current?.phase == Phase.Charging));
            Assert.DoesNotContain(The.Traffic.Cars, car => car.pathFollower.Footprint.DistanceTo(Lot.attendant.Node.WorldPosition) == 0);
            return served.Count == 4 && Lot.Charges >= 6;
        }, 240), $"{served.Count} bays, {Lot.Charges} charges");

        Assert.True(Player.Until(() => Bay.Current?.phase == Phase.Arriving, 90));
        TakePlug();
        Await(Phase.Waiting);
        Player.Wait(10);
        Assert.True(Plug.IsCarried && Bay.WaitsForPlug);
        Player.Tap("X");
        Await(Phase.Charging);
    }
}
