using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using static Tollaven.Furnitures.FurnitureTypes;

namespace Tollaven.Tests;

public sealed class EquipmentLessonTests : EquipmentLessonTest
{
    static float Reserve =>
        FirstDay.fuel.BoxPrice + FirstDay.chips.BoxPrice + FirstDay.drink.BoxPrice;

    [Fact]
    public void ThePumpIsOfferedOnlyWithMoneyToRestockAndNoWindowOpen()
    {
        SetCash(Equipment.Pump.Data.BoxPrice + Reserve - 0.01f);
        AssertSays("");
        Player.Tap("Tab");
        SetCash(Equipment.Pump.Data.BoxPrice + Reserve);
        AssertSays("");
        Player.Tap("Escape");
        Player.Wait(0.5);
        AssertSays("ADD A SECOND PUMP");
        Player.Tap("P");
        AssertSays("");
        Player.Tap("Escape");
        SetCash(10);
        AssertSays("");

        FurnitureArea.DeliverAtOnce("GusPump"); // once the pump is bought, the lesson needs no money
        FollowTo("MOVE TO THE PUMP SPACE");
        var bay = Station.Part("pump-bay-3").Get<StationPlacementArea>()!;
        Assert.False(new Shopkeeper(Player).PlaceOn(bay.FreeSpots(The.Station.objectPlacer.currentObject!)[0]));
        FollowUntil(() => EquipmentLessons.SecondPumpPlaced);
        Assert.False(bay.Placed);
    }

    [Fact]
    public void TheStaffRoomOpensHalfAMinuteAfterThePumpAndOnlyTheFirstShiftIsFree()
    {
        var entrance = Door.entrancePoint.WorldPosition;
        Player.WalkTo(entrance with { Y = 0.3f });
        Player.Look(0, 0);
        Player.Hold("W", 2);
        Assert.False(Door.Contains(The.Player.Feet));

        Install(GusPump); // in another bay than the lesson's
        Player.Wait(20);
        Player.LosePower();
        Player.Wait(7);
        Assert.True(Door.IsLocked);
        Assert.True(Player.Until(() => !Door.IsLocked, 5));
        Assert.True(MarketStockHudWarning.Held.Any);

        var energy = The.Energy.currencyAmount;
        FollowUntil(() => Fueler.IsOnDuty);
        Player.LosePower();
        Assert.Equal((energy, true, false), (The.Energy.currencyAmount, Fueler.IsOnDuty, Door.IsLocked));
        Assert.Equal((FuelWorker.First.energy, false),
            (Fueler.EnergyCost, MarketStockHudWarning.Held.Any));
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    public void TheHireWindowMakesRoomForTheHelperAndIsCentredOtherwise(float width, float height)
    {
        Player.App.Resize(new(width, height));
        Install(GusPump);
        FollowTo("YOUR FIRST WORKER IS FREE");
        Player.Wait(0.5);
        var window = The.Staff.buyUI;
        Assert.False(Lessons.Guidance.Presentation.helper.OnScreen.Overlaps(window.Frame.OnScreen));
        Assert.InRange(window.CloseButton.OnScreen.Right, 0, width);

        window.Close();
        window.Open(Worker.Named(CashierWorker.Data.name)!);
        Player.Wait(0.5);
        Assert.Equal(width / 2, window.Frame.OnScreen.Centre.X, 0.5f);
    }

    [Fact]
    public void WorkersFromTheStoreAreNotLockedIn()
    {
        Purchases.Buy(CashierWorker.Data.identifier);
        Player.Wait(0.5);
        Player.Tap("E");
        var cashier = Worker.Named(CashierWorker.Data.name)!;
        Assert.True(Player.Until(() => cashier.IsOnDuty && !Door.Contains(cashier.Node.WorldPosition), 30));
        Assert.Equal(0, Fueler.EnergyCost);
    }

    [Fact]
    public void LessonsSkipInstalledEquipmentButDontCountTheBoatMarketsCabinets()
    {
        StationExpansions.Grant(HarbourArea.Id);
        Install(GusPump);
        StaffArea.Hire(FuelWorker.First.name);
        SetCash(2000);
        AssertSays(""); // the tank has never been full
        FillTanks();
        AssertSays("YOUR FUEL STORAGE IS FULL");
        The.Fuel.AddFuel(-10);
        AssertSays("YOUR FUEL STORAGE");
        Install(Furnitures.FurnitureTypes.FuelStorage);
        AssertSays("UNLOCK FROZEN PRODUCTS");
        Install(Shelf4);
        AssertSays("");
        Debug("Fill_Shelves");
        AssertSays("YOUR SHELF IS STOCKED");
        Install(Shelf2);
        AssertSays("");
    }

    [Fact]
    public void WithoutRoomNoShelfIsOfferedAndOnlyAFreeSpotIsShown()
    {
        SetCash(Equipment.Shelf.Data.BoxPrice);
        Debug("Fill_Shelves");
        AssertSays("YOUR SHELF IS STOCKED");
        while (!StationCapacity.IsFull(Equipment.Shelf.Data))
            Install(Shelf3);
        AssertSays("");

        var gone = Cabinets[^1];
        var gap = gone.Node.WorldPosition;
        gone.UnSave();
        gone.Node.Destroy();
        FollowUntil(() => Game.Store.Get("StationExpansion.v1.ShelfPlaced", 0) == 1);
        Assert.True(Vector3.Distance(gap, Cabinets[^1].Node.WorldPosition) < 0.5f);
    }

    [Fact]
    public void ACartThatCostsTooMuchSendsThePlayerToTheRegister()
    {
        SetCash(Equipment.Shelf.Data.BoxPrice);
        Debug("Fill_Shelves");
        FollowTo("PLACE YOUR ORDER");
        Cart.AddNewOrder(FirstDay.chips);
        AssertSays("YOUR SHELF IS IN THE CART");
        Player.Tap("Escape");
        Player.Wait(0.5);
        AssertSays("SAVE FOR YOUR SECOND SHELF");
        Assert.Contains(StationCurrencyFormatter.Full(FirstDay.chips.BoxPrice), Lessons.Guidance.Presentation.helper.Body);
        AssertReadsWell();
    }

    [Fact]
    public void TheHelperIsSilentWhileThePlayerServesOrHasToOrder()
    {
        FurnitureArea.DeliverAtOnce("GusPump");
        AssertSays("FIND YOUR DELIVERY BOX");
        var pump = ActiveSet<Pump>.First()!;
        Player.WalkTo(Player.PlaceOf("pump-1-stand"));
        pump.NozzleFor(FuelType.Red).Interact();
        AssertSays("");
        Nozzle.InPlayersHand!.PutBack();
        AssertSays("FIND YOUR DELIVERY BOX");

        Player.Tap("Tab");
        AssertSays("RETURN TO YOUR STATION"); // the shelves are empty, but a full box lies by the door
        ActiveSet<ProductBox>.First()!.ThrowToTrash(default);
        AssertSays("");
        MarketArea.FillShelves();
        AssertSays("RETURN TO YOUR STATION");
        The.Fuel.AddFuel(-The.Fuel.currentFuel);
        AssertSays("");
    }

    [Fact]
    public void TheViewTurnsToACrateOnceThePlayerHasServedTheCarAndAgainInTheMorning()
    {
        var pump = ActiveSet<Pump>.First()!;
        var nozzle = pump.NozzleFor(FuelType.Red);
        bool SeesCrate()
        {
            var way = ActiveSet<FurnitureBox>.First()!.Node.WorldPosition - The.Player.Feet;
            return MathF.Abs(Geometry.AngleTo(way.Yaw(), The.Player.player.WorldRotation.Yaw())) < 5;
        }
        Player.WalkTo(Player.PlaceOf("pump-1-stand"));
        Player.Aim(nozzle.Node.WorldPosition);
        FurnitureArea.DeliverAtOnce("GusPump");
        Assert.True(Player.Until(() => pump.currentCar is { WantsFuel: true }, 90));
        Assert.Equal(("FIND YOUR DELIVERY BOX", false), (Lesson, SeesCrate()));
        Player.Look(90, 60);
        Player.Wait(2);
        Assert.False(SeesCrate());
        CarManager.VisitsHeld.Take();
        ProgressionArea.SendAllHome();
        Player.Wait(2);
        Assert.True(SeesCrate());

        nozzle.Interact();
        Player.Wait(2);
        Player.Look(90, 60);
        nozzle.PutBack();
        AssertSays("FIND YOUR DELIVERY BOX");
        Player.Wait(7);
        Assert.False(SeesCrate());

        The.Day.DebugSetHour(21.9f);
        Assert.True(Player.Until(() => The.Day.JobsDone, 60));
        Player.SleepOneNight();
        Player.Wait(2);
        Assert.True(SeesCrate());
    }

    [Fact]
    public void WithANewPumpInHandTheViewTurnsToItsSpaceEvenIfACarWaits()
    {
        FurnitureArea.DeliverAtOnce("GusPump");
        FollowTo("UNPACK YOUR PUMP");
        Player.WalkTo(Player.PlaceOf("pump-1-stand"));
        Assert.True(Player.Until(() => ActiveSet<Pump>.First()!.currentCar is { WantsFuel: true }, 90));
        Player.Look(0, 0);
        Player.Tap("F");
        Player.Wait(1);
        AssertSays("INSTALL YOUR SECOND PUMP");
    }

    [Fact]
    public void TheVipButtonIsHiddenWhileTheHelperGuides()
    {
        var launcher = Station.Below().OfType<Launcher>().Single(each => each.Name == "VIP");
        Assert.True(Player.Until(() => launcher.Active, 2));
        SetCash(2000);
        AssertSays("ADD A SECOND PUMP");
        Assert.False(launcher.Active);
    }

    [Fact]
    public void TheHelperDoesntCoverTheNextTask()
    {
        SetCash(2000);
        AssertSays("ADD A SECOND PUMP");
        Player.Wait(0.5);
        var pill = Station.Below().OfType<GameTaskCornerPanel>().Single().Pill;
        Assert.True(pill.IsVisible);
        Assert.False(Lessons.Guidance.Presentation.helper.OnScreen.Overlaps(pill.OnScreen));
    }

    [Fact]
    public void OlderSavedGamesSkipTheseLessonsAndHaveAnOpenStaffRoom()
    {
        SetCash(2000);
        Game.Store.Delete("StationExpansion.v1.Initialized");
        Player.Restart();
        AssertSays("");
        Assert.Equal((false, false), (Door.IsLocked, MarketStockHudWarning.Held.Any));
    }
}
