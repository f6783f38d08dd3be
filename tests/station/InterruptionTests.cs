using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Tests for things that happen in the middle of others.</summary>
public sealed class InterruptionTests : StationTest
{
    static Truck Tanker => The.Fuel.truck;

    static void Buy(string item)
    {
        Cart.AddNewOrder(Catalogue.Find(item)!);
        Cart.GiveOrders();
    }

    [Fact]
    public void WhenTheDayEndsTheNozzleIsPutBackAndNoKeyOpensAWindow()
    {
        var pump = ActiveSet<Pump>.First(_ => true)!;
        Player.WalkTo(pump.workerPoint.WorldPosition);
        Player.Wait(4);
        pump.gasPomps[0].Interact();
        The.Day.DebugSetHour(22);
        Assert.True(Player.Until(() => The.Day.dayPart == DayNightCycle.DayParts.End, 5));
        ProgressionArea.SendAllHome();
        Buy("Cola");
        Player.Wait(1.5);
        Player.Tap("N");
        Player.Tap("B");
        Player.Wait(1.5);
        Assert.Equal(("level_results", "", null), (Window, The.Toasts.Shown, Nozzle.InPlayersHand));
    }

    [Fact]
    public void ASecondTapInAFrameHitsTheWindowThatTheFirstOpened()
    {
        var (settings, shop) = (Player.ButtonAt("Settings"), Player.ButtonAt("SHOP"));
        Player.App.Input.Tap(settings);
        Player.App.Input.Tap(shop);
        Player.Step();
        Assert.Equal("settings", Window);
    }

    [Fact]
    public void TheStationPausesInTheSettingsAndWithoutFocus()
    {
        Buy("Fuel 25 L");
        Assert.True(Player.Until(() => Tanker.Body.Active, 60));
        (float, System.Numerics.Vector3) Now() => (StationSimulationTime.Now, Tanker.Body.WorldPosition);
        foreach (var setAway in (Action<bool>[])[away => Player.Tap("P"), away => Player.App.SetFocus(focus: !away)])
        {
            setAway(true);
            Player.Step();
            var left = Now();
            Player.Wait(5);
            Assert.Equal(left, Now());
            setAway(false);
            Player.Wait(0.5);
            Assert.NotEqual(left, Now());
        }
    }

    [Theory]
    [InlineData(-8)]
    [InlineData(0)]
    public void ATankerWaitsForAPlayerInItsWayAndTakesNoEnergyMeanwhile(float fromItsStop)
    {
        var road = The.Traffic.Roads.First(road => road.id == "tanker-road");
        Player.WalkTo(road.curve.At(CarManager.ServiceStop(road) + fromItsStop).Place);
        Buy("Fuel 25 L");
        Player.Wait(70);
        Player.Tap("J");
        Assert.Equal((Truck.TruckState.OnWay, 20), (Tanker.GetTruckState, The.Energy.currencyAmount));
        Player.WalkTo(Player.PlaceOf("truck-nozzle-stand"));
        Assert.True(Player.Until(() => Tanker.IsWaitingForFuelService, 15));
    }

    [Fact]
    public void ATankerBroughtByAnAdvertDoesNotTrapThePlayer()
    {
        var road = The.Traffic.Roads.First(road => road.id == "tanker-road");
        Player.WalkTo(road.curve.At(CarManager.ServiceStop(road)).Place);
        Buy("Fuel 25 L");
        Player.Wait(15);
        Player.Tap("K");
        Assert.Equal("house_advert", Window);
        Player.Wait(21);
        Player.Tap("Escape");
        Player.Wait(0.5);
        Assert.True(Tanker.Body.Get<PathFollower>()!.Footprint.DistanceTo(The.Player.Feet) > 0.3f);
        Assert.True(new Shopkeeper(Player).WorkUntil(() => Tanker.load == 0, 120));
    }
}
