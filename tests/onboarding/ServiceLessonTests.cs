using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using static Tollaven.StationExpansions;
using static Tollaven.StationServiceOnboarding;

namespace Tollaven.Tests;

public sealed class ServiceLessonTests : ServiceLessonTest
{
    [Fact]
    public void BusinessesBoughtTogetherAreTaughtOneByOne()
    {
        foreach (var id in (string[])[StraitArea.Id, HarbourArea.Id, CoffeeShopArea.Id, ChargingArea.Id, CarWashArea.Id])
            Grant(id);
        SetCash(6000);
        List<string> taught = [];

        FollowAndRead(() => Saved(CoffeeDone), () =>
        {
            taught.Add(Tutorial);
            FillTanks();
            AssertReadsWell();
        });

        Assert.Equal(["CarWash", "EvCharging", "BoatMarket", "BoatFuel", "CoffeeShop"], taught.Distinct().Where(id => id != "EndDay"));
        Assert.All(["WasherHired", "AttendantHired", "DockHired", "StockerHired"], flag => Assert.True(Saved(flag)));
        Assert.Equal(2, EvChargingStation.Active!.bays.Count(bay => bay.IsOpen));
    }

    [Theory]
    [InlineData(CarWashArea.Id, "VISIT YOUR CAR WASH", 35, -26)]
    [InlineData(ChargingArea.Id, "VISIT YOUR CHARGING LOT", -30, -13)]
    [InlineData(StraitArea.Id, "VISIT YOUR FUEL DOCK", 26, 56)]
    public void ABusinessBoughtAfterClosingTimeIsShownOnce(string id, string title, float x, float z)
    {
        Player.Wait(4);
        The.Day.DebugSetHour(21.9f);
        Assert.True(Player.Until(() => The.Day.dayPart == DayNightCycle.DayParts.End, 5));
        Grant(id);
        Assert.True(Player.Until(() => Lesson == title, 3));
        Assert.InRange(Geometry.FlatDistance(Lessons.Guidance.Goal!.WorldPosition, new(x, 0, z)), 0, 10);
        Assert.True(Player.Until(() => Lesson == "", 20));
        Assert.False(Player.Until(() => Lesson == title, 5));
    }

    [Fact]
    public void TheHelperIsSilentWhileThePlayerWatchesAnUpgrade()
    {
        Grant(BakeryArea.Id);
        Grant(ClothingStoreArea.Id);
        SetCash(6000);
        Assert.True(Player.Until(() => Lesson == "VISIT YOUR BAKERY", 3));
        var bakery = ShopRenovation.Find(BakeryArea.Id)!;
        Assert.True(bakery.Buy(0));
        Player.Wait(0.2);
        Assert.False(Player.Until(() => Lesson != "" && bakery.Busy, 8));
        Assert.Equal("VISIT YOUR CLOTHING STORE", Lesson);
    }

    [Fact]
    public void AfterAnUpgradeTheViewDoesNotTurnToTheNextShop()
    {
        Grant(BakeryArea.Id);
        Grant(ClothingStoreArea.Id);
        SetCash(6000);
        var bakery = ShopRenovation.Find(BakeryArea.Id)!;
        new Shopkeeper(Player).Renovate(bakery);
        Assert.True(bakery.FirstUpgradeDone);
        var yaw = The.Player.player.WorldRotation.Yaw();
        Player.Wait(2);
        Assert.Equal(yaw, The.Player.player.WorldRotation.Yaw(), 1f);
    }

    [Fact]
    public void TheViewTurnsToEachNewShop()
    {
        var home = The.Player.Feet;
        foreach (var id in (string[])[BakeryArea.Id, ClothingStoreArea.Id])
        {
            var shop = ShopRenovation.Find(id)!;
            Player.Look(90, 0);
            Grant(id);
            SetCash(shop.FirstUpgradePrice);
            Player.Wait(2);
            Assert.NotEqual(90, The.Player.player.WorldRotation.Yaw(), 1f);
            new Shopkeeper(Player).Renovate(shop);
            Player.WalkTo(home);
        }
    }

    [Theory]
    [InlineData(CarWashArea.Id, "FOAM THE CAR")]
    [InlineData(ChargingArea.Id, "PLUG IN THE CAR")]
    [InlineData(StraitArea.Id, "FILL THE BOAT")]
    public void OnceThePlayerHasTheToolTheViewTurnsToTheWaitingCustomer(string id, string title)
    {
        Grant(id);
        Player.Wait(25);
        FollowTo(title);
        Player.Wait(1);
        Assert.Same(The.Hud.interact, Lessons.Guidance.Presentation.UiTarget);
    }

    [Fact]
    public void TheViewTurnsToALessonOnlyOnceDespiteWindows()
    {
        Grant(CarWashArea.Id);
        FollowTo("TAKE THE FOAM GUN");
        Player.Wait(1);
        Player.Look(90, 0);
        Player.Tap("P");
        Player.Wait(1);
        Assert.Equal("settings", Window);
        Player.Tap("Escape");
        Player.Wait(2);
        Assert.Equal("TAKE THE FOAM GUN", Lesson);
        Assert.Equal(90, The.Player.player.WorldRotation.Yaw(), 1f);
    }

    [Fact]
    public void PlayersCanWalkAwayFromTheStaffRoom()
    {
        Grant(ChargingArea.Id);
        FollowTo("GO TO YOUR STAFF ROOM");
        var entrance = The.StaffRoomDoor.entrancePoint.WorldPosition;
        Player.Wait(1);
        Player.WalkTo(entrance);
        Player.Wait(10);
        Assert.NotEqual("GO TO YOUR STAFF ROOM", Lesson);

        Player.WalkTo(Player.PlaceOf("fuel-counter-2-stand"));
        Assert.Equal("GO TO YOUR STAFF ROOM", Lesson);
    }

    [Fact]
    public void WithTwoCarsWaitingEitherPlugIsRight()
    {
        Grant(ChargingArea.Id);
        ChargingArea.OpenChargers();
        var lot = EvChargingStation.Active!;
        Assert.True(Player.Until(() => lot.bays.Count(bay => bay.WaitsForPlug) >= 2, 200));

        var last = lot.bays.Last(bay => bay.WaitsForPlug);
        Player.WalkTo(last.pickupPoint);
        last.charger.plug.Interact();
        Player.Wait(1);
        Assert.Equal("PLUG IN THE CAR", Lesson);
    }

    [Fact]
    public void OnlyTheFirstShiftIsFree()
    {
        Grant(CarWashArea.Id);
        The.Energy.IncreaseCurrencyAndSave(-The.Energy.currencyAmount);

        FollowUntil(() => Saved(CarWashDone));

        Assert.True(Tollaven.CarWash.Active!.washer.IsOnDuty);
        Assert.Equal(CarWashWorker.Data.energy, Tollaven.CarWash.Active.washer.EnergyCost);
    }

    [Fact]
    public void AWasherFromTheStoreCompletesTheLesson()
    {
        Grant(CarWashArea.Id);
        StaffArea.Hire(CarWashWorker.Data.name);

        Assert.True(Player.Until(() => Saved(CarWashDone) || Lesson != "", 120));
        Assert.Equal("", Lesson);
    }

    [Fact]
    public void MoneyForTheFirstHarbourBoxIsAddedOnlyOnce()
    {
        Grant(HarbourArea.Id);
        FollowTo("ADD TO YOUR CART");
        Assert.True(The.Cash.currencyAmount > 0);

        SetCash(0);
        Player.Wait(1);
        Assert.Equal((0, ""), (The.Cash.currencyAmount, Lesson));

        SetCash(100);
        FollowUntil(() => Saved(MarketOrdered));
    }

    [Fact]
    public void TheFuelDocksLessonPausesWhileTheTanksAreEmpty()
    {
        Grant(StraitArea.Id);
        FollowTo("TAKE THE NOZZLE");
        while (The.Fuel.IsHaveFuel)
            The.Fuel.DecreaseFuel();
        Player.Wait(1);
        Assert.Equal("", Lesson);
    }

    [Fact]
    public void ABusinessIsOfferedOnceAndOnlyWithTheFullPriceInHand()
    {
        SetCash(1199.99f);
        Player.Wait(2);
        Assert.Equal("none", Tutorial);

        SetCash(1200);
        Player.Wait(1);
        Assert.Equal("ExpandCarWash", Tutorial);
        SetCash(1000);
        Player.Wait(1);
        Assert.Equal("none", Tutorial);

        SetCash(9000);
        FollowTo("OPEN EXPAND");
        Player.Tap("Escape");
        Player.Wait(1);
        Assert.False(Player.Until(() => Tutorial != "none", 115));
        Assert.True(Player.Until(() => Tutorial == "ExpandEvCharging", 10));
    }

    [Fact]
    public void TheRentLessonBeginsAtFortyDollars()
    {
        Grant(CoffeeShopArea.Id);
        var shop = ShopRenovation.Find(CoffeeShopArea.Id)!;
        shop.Renovate("1100");
        var aDollar = TimeSpan.FromSeconds(ShopRenovation.RentFillSeconds) / shop.RentCap;
        for (var dollars = 0; dollars < 39; dollars++) // one by one, because the rent would be offered after an absence of ten minutes
        {
            Player.App.Calendar.Skip(aDollar);
            Player.Wait(1);
        }
        Assert.Equal("", Lesson);

        Player.App.Calendar.Skip(aDollar);
        FollowTo("COLLECT YOUR RENT");
        FollowUntil(() => Saved(RentDone));
        Assert.Equal(0, shop.Rent);
    }
}
