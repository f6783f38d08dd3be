using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class CarWashTests : StationTest
{
    static CarWash Wash => CarWash.Active!;
    static CarWashCar Visit => Wash.Current!;

    public CarWashTests()
    {
        The.Day.HoldTimer();
        StationExpansions.Grant(CarWashArea.Id);
        The.Player.playerScript.PlaceAt(new(31.8f, 0, -27), 90);
        WaitForCar();
    }

    void WaitForCar() => Assert.True(Player.Until(() => Wash.CanSpray, 60), "No car came.");

    void Take(CarWashWand gun)
    {
        Player.WalkTo(gun.pickupPoint);
        Player.Aim(gun.wand.WorldPosition);
        Player.Use();
        Assert.Same(gun, CarWashWand.Held);
    }

    void Spray(double seconds)
    {
        Player.Aim(Wash.CarCenter + Vector3.UnitY);
        Player.Use(seconds);
    }

    [Fact]
    public void ACarPaysOnceAfterFoamAndWaterAndTheNextOneComes()
    {
        var (cash, stars, first) = (The.Cash.currencyAmount, The.Stars.exp, Visit);
        Assert.Equal("A car is waiting at the car wash. Wash it to end the day.", first.Job?.Warning);
        Assert.True(first.Node.Part("Window").Active);
        Assert.Equal(Wash.foamGun.PinPoint, first.PinPoint(first.Call(false)!));
        Take(Wash.waterGun);
        Spray(1);
        Assert.Equal((0, 0), (first.foam, first.rinse));

        Take(Wash.foamGun);
        Assert.False(Wash.waterGun.InUse);
        Assert.Null(first.Call(true));
        Spray(2.5);
        Assert.Equal(0.5f, first.foam, 0.03f);
        Spray(4);
        Assert.Equal((CarWashCar.Stage.Foamed, 0, cash), (first.stage, first.rinse, The.Cash.currencyAmount));

        Take(Wash.waterGun);
        Spray(5.3);
        Assert.Null(first.Job);
        Assert.Same(first, Wash.Current);
        Assert.True(Player.Until(() => first.IsDestroyed, 60));
        Assert.Equal((cash + 18, stars + 1), (The.Cash.currencyAmount, The.Stars.exp));
        Assert.Null(Wash.Node.Find("Car wash foam"));
        WaitForCar();
    }

    [Fact]
    public void ACarThatThePlayerBlocksIsNotLeftToTheWasher()
    {
        StaffArea.Hire(CarWashWorker.Data.name);
        Assert.True(Player.Until(() => Wash.Current == null, 60));
        The.Player.playerScript.PlaceAt(Wash.CarCenter, 0);
        Assert.True(Player.Until(() => The.Toasts.Shown == CarFront.StepAside, 60));
        var blocked = The.Traffic.Cars.Select(car => car.visit).OfType<CarWashCar>().Single(visit => visit.AwaitsService);
        Assert.Equal((CarFront.StepAside, false), (blocked.Job?.Warning, blocked.IsLeftToStaff));
    }

    [Fact]
    public void WhileThePlayerHasTheGunTheCarIsNotLeftToTheWasher()
    {
        Take(Wash.foamGun);
        StaffArea.Hire(CarWashWorker.Data.name);
        Player.Wait(5);
        Assert.False(Visit.IsLeftToStaff);
        Spray(5.3); // now the car needs the other gun
        Assert.True(Visit.IsLeftToStaff);
    }

    [Fact]
    public void ThePlayerCanSprayPastTheRackAndStillAimAtIt()
    {
        var hanging = Wash.foamGun.wand.WorldPosition;
        Take(Wash.foamGun);
        var outside = hanging + 0.34f * (hanging - Wash.CarCenter);
        The.Player.playerScript.PlaceAt(new(outside.X, 0, outside.Z), 0);
        Player.Aim(hanging);
        Player.Use(1);
        Assert.InRange(Visit.foam, 0.1f, 0.3f);

        Player.Aim(Wash.foamGun.Node.ToWorld(new(0, 1.6f, 0)));
        Player.Use();
        Assert.Null(CarWashWand.Held);
    }

    [Fact]
    public void LookingAwayStopsTheJet()
    {
        Take(Wash.foamGun);
        Player.Aim(Wash.CarCenter + Vector3.UnitY);
        Player.Press("E");
        Player.Wait(1);
        Player.Look(270, 0);
        Player.Wait(0.1);
        var foam = Visit.foam;
        Player.Wait(1);
        Assert.InRange(foam, 0.15f, 0.4f);
        Assert.Equal((foam, 0), (Visit.foam, Wash.foamGun.spray.Pressure));
    }

    [Fact]
    public void TheGunReturnsWhenItIsPutBackOrCarriedTooFar()
    {
        var home = Wash.foamGun.wand.WorldPosition;
        Take(Wash.foamGun);
        Player.Tap("X");
        Player.Wait(0.5);
        Assert.Null(HandTool.Carried);

        Take(Wash.foamGun);
        Player.WalkTo(new(15, 0, -31));
        Player.Wait(0.5);
        Assert.Equal(("Too far from the hose.", false), (The.Toasts.Shown, The.Station.pumpButtons.Active));
        Assert.InRange(Vector3.Distance(home, Wash.foamGun.wand.WorldPosition), 0, 0.001f);
    }

    [Fact]
    public void APowerCutKeepsTheFoamAndNoCarPaysTwice()
    {
        var cash = The.Cash.currencyAmount;
        Take(Wash.foamGun);
        Spray(2.5);
        Player.Wait(1);
        var foam = Visit.foam;
        Player.LosePower();
        Assert.Equal((CarWashCar.Stage.Dirty, foam), (Visit.stage, Visit.foam));

        Take(Wash.foamGun);
        Spray(3);
        Take(Wash.waterGun);
        Player.Aim(Wash.CarCenter + Vector3.UnitY);
        Player.Press("E");
        Assert.True(Player.Until(() => Wash.Washes == 1, 6));
        var car = Visit.Car.id;
        Player.LosePower();
        Assert.Null(Wash.Current);
        Assert.True(Player.Until(() => The.Traffic.Cars.All(each => each.id != car), 60));
        Assert.Equal(cash + 18, The.Cash.currencyAmount);
    }

    [Fact]
    public void TheWasherWashesEveryCarButNeverTakesThePlayersGun()
    {
        var cash = The.Cash.currencyAmount;
        Take(Wash.foamGun);
        Wash.washer.BeginShift("free");
        Assert.True(Player.Until(() => Wash.washer.state == WorkerState.OnWaitPoint, 30), $"The washer is {Wash.washer.state}.");
        Player.Wait(3);
        Assert.Equal((WorkerState.OnWaitPoint, Wash.foamGun), (Wash.washer.state, CarWashWand.Held));

        Player.Tap("X");
        Player.WalkTo(new(28, 0, -26));
        Assert.True(Player.Until(() => Wash.washer.state == WorkerState.OnCar, 10));
        Assert.False(Wash.foamGun.ConditionForFrame);
        Assert.True(Player.Until(() => Wash.Washes == 3, 160), $"{Wash.Washes} washes, and the washer is {Wash.washer.state}.");
        Assert.Equal(cash + 3 * 18, The.Cash.currencyAmount);
    }

    [Fact]
    public void ACarThatIsSentHomeDuringTheWashPaysNothing()
    {
        var cash = The.Cash.currencyAmount;
        Player.WalkTo(new(28, 0, -26));
        Wash.washer.BeginShift("free");
        Assert.True(Player.Until(() => Visit.foam > 0.5f, 40));
        Visit.Car.Leave();
        Assert.True(Player.Until(() => !Wash.foamGun.InUse, 5));
        Player.Wait(8);
        Assert.Equal(cash, The.Cash.currencyAmount);
    }

    [Fact]
    public void TheShopkeeperWashesCars() => Assert.True(new Shopkeeper(Player).WorkUntil(() => Wash.Washes == 1, 400));
}
