using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>One thing happens in the middle of another.</summary>
public sealed class InterruptionTests : StationTest
{
    static DayNightCycle Day => SimulationSceneComponents.Instance!.dayNightCycle;
    static Truck Tanker => FuelManager.Instance!.truck;
    static string Windows => string.Join(' ', OnboardingModalScope.OpenViews);

    static void Buy(string item)
    {
        var cart = OrderComponents.Instance!.orderCartManager;
        cart.AddNewOrder(Catalogue.Find(item)!);
        cart.GiveOrders();
    }

    [Fact]
    public void NoKeyOpensAWindowWhileNightFalls()
    {
        Player.Wait(4);
        Day.DebugSetHour(22);
        Assert.True(Player.Until(() => Day.dayPart == DayNightCycle.DayParts.End, 5));
        DebugOptions.All.First(option => option.Name == "Send_All_Home").Run!();
        Buy("Cola");
        Player.Wait(1.5);
        Player.Tap("N");
        Player.Tap("B");
        Player.Wait(1.5);
        Assert.Equal("level_results", Windows);
    }

    [Fact]
    public void SecondFingerOfAFrameMeetsTheWindowThatTheFirstOpened()
    {
        var (settings, shop) = (Player.ButtonAt("Settings"), Player.ButtonAt("SHOP"));
        Player.App.Input.Tap(settings);
        Player.App.Input.Tap(shop);
        Player.Step();
        Assert.Equal("settings", Windows);
    }

    [Theory]
    [InlineData(-8)]
    [InlineData(0)]
    public void TankerWaitsForThePlayerAndTakesNoEnergyForIt(float fromItsStop)
    {
        var road = CarManager.Instance!.Roads.First(road => road.id == "tanker-road");
        Player.WalkTo(road.curve.At(CarManager.ServiceStop(road) + fromItsStop).Place);
        Buy("Fuel 25 L");
        Player.Wait(70);
        Player.Tap("J");
        Assert.Equal((Truck.TruckState.OnWay, 20), (Tanker.GetTruckState, SimulationGameComponents.Instance!.energyManager.energy));
        Player.WalkTo(Player.PlaceOf("truck-nozzle-stand"));
        Assert.True(Player.Until(() => Tanker.IsWaitingForFuelService, 15));
    }

    [Fact]
    public void TankerThatComesDuringASpotDoesNotShutThePlayerIn()
    {
        var road = CarManager.Instance!.Roads.First(road => road.id == "tanker-road");
        Player.WalkTo(road.curve.At(CarManager.ServiceStop(road)).Place);
        Buy("Fuel 25 L");
        Player.Wait(25);
        Player.Tap("K");
        Assert.Equal("house_spot", Windows);
        Player.Wait(21);
        Player.Tap("Escape");
        Player.Wait(0.5);
        Assert.True(Tanker.Body.Get<PathFollower>()!.Print.DistanceTo(Player.Player.player.WorldPosition) > 0.3f);
        Assert.True(new Shopkeeper(Player).WorkUntil(() => Tanker.load == 0, 120));
    }
}

public sealed class ChaosTests
{
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void DaysEndAndNothingIsLostWhateverIsPressedOrBreaksOff(int seed, bool busy)
    {
        using var visitor = new Visitor(new Visit { Seed = seed }).WaitForStation();
        if (busy)
            visitor.LetItGetBusy();
        new Fidget(visitor).PlayDays(2);
    }
}
