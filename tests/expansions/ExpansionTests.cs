using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using static Tollaven.StationExpansions;

namespace Tollaven.Tests;

public sealed class ExpansionTests : StationTest
{
    static StationExpansionCatalog.Entry Charging => StationExpansionCatalog.Find(ChargingArea.Id)!;
    static TabletShopUI Tablet => The.Tablet;

    ExpansionLot? Lot(string id) => Station.InChildren<ExpansionLot>().FirstOrDefault(lot => lot.Entry.id == id);

    static void Have(int level, double cash)
    {
        The.Stars.JumpToLevel(level);
        SetCash(cash);
    }

    [Theory]
    [InlineData(ChargingArea.Id, 10, 6500, true)]
    [InlineData(ChargingArea.Id, 10, 6499.99, false)]
    [InlineData(ChargingArea.Id, 9, 6500, false)]
    public void ABusinessRequiresItsLevelAndItsFullPrice(string id, int level, double cash, bool isSold)
    {
        Have(level, cash);
        Assert.Equal(isSold, TryUnlock(StationExpansionCatalog.Find(id)!, level, The.Cash));
        Assert.Equal((isSold, isSold ? 0 : cash), (IsOwned(id), The.Cash.currencyAmount));
    }

    [Fact]
    public void TheBoatMarketsShopLeavesOutTheStationsBusinesses()
    {
        Have(22, 60000);
        Grant(HarbourArea.Id);
        var shop = The.Orders.orderComputerUI;
        (bool Dock, bool Wash) OpenAt(string id)
        {
            shop.OpenExpandUI(id);
            Player.Wait(1);
            Assert.True(Tablet.OnScreen.Contains(Tablet.ExpandUnlockForOnboarding(id)!.OnScreen.Centre), $"{id} is out of sight.");
            return (IsOffered(StraitArea.Id), IsOffered(CarWashArea.Id));
        }
        bool IsOffered(string id) => Tablet.ExpandUnlockForOnboarding(id) != null;

        Assert.Equal((true, false), OpenAt(StraitArea.Id));
        Assert.Contains("Open new businesses at your marina and in town", Player.Texts());
        shop.CloseUI();
        Player.Wait(1);
        Assert.Equal((true, true), OpenAt(ChargingArea.Id));
    }

    [Fact]
    public void EveryPurchaseIsASingleWriteThatSurvivesAPowerCut()
    {
        var all = StationExpansionCatalog.entries;
        var (level, left, writes) = (all.Max(entry => entry.requiredLevel), all.Sum(entry => entry.price), 0);
        Have(level, left);
        void Count() => writes++;
        foreach (var entry in all)
        {
            Assert.NotNull(Lot(entry.id));
            writes = 0;
            AtomicSaveFile.Written.Add(Count);
            Assert.True(TryUnlock(entry, level, The.Cash), entry.id);
            AtomicSaveFile.Written.Remove(Count);
            Assert.Equal(1, writes);
            Assert.Null(Lot(entry.id));

            Player.LosePower();
            Assert.False(TryUnlock(entry, level, The.Cash));
            Assert.Equal((true, left -= entry.price, null), (IsOwned(entry.id), The.Cash.currencyAmount, Lot(entry.id)));
        }
        Assert.Null(Station.FindDeep("west-pavement-lot"));
    }

    [Fact]
    public void ABoxThrownOverTheTapeOfALotCanBePickedUp()
    {
        var box = ProductBox.Make(Catalogue.Items[0]).Node;
        Station.Add(box.At(new(31.6f, 2, -25), 0)); // 0.8 m behind the tape
        Player.Wait(3);
        Assert.InRange(box.WorldPosition.Y, 0, 0.3f);

        Player.WalkTo(new(28, 0, -25));
        Player.Look(90, 0);
        Player.Hold("W", 2);
        Assert.InRange(The.Player.Feet.X, 29.5f, 30.8f); // stopped by the tape
        Player.Aim(box.WorldPosition + new System.Numerics.Vector3(0, 0.2f, 0));
        Player.Use();
        Player.Wait(1);
        Assert.Same(box, The.Player.BoxInHand?.Node);
    }

    [Fact]
    public void ABillboardOpensTheTabletOnceItsLevelIsReached()
    {
        var lot = Lot(ChargingArea.Id)!;
        Player.WalkTo(new(-23, 0, -12.75f));
        Player.Aim(lot.Node.Part("Face").WorldPosition);
        Player.Use();
        Assert.Equal(("", "UNLOCKS AT LEVEL 10"), (Window, lot.Caption));

        Have(10, 6500);
        Player.Wait(0.5);
        Assert.Equal("OPEN IN SHOP  $6,500", lot.Caption);
        Player.Use();
        Player.Wait(1);
        AssertReadsWell();
        Player.ClickOn("Unlock ev_charging");
        Player.Wait(0.3);
        Assert.Contains("EV Charging Station unlocked!", Player.Texts());
        Assert.Equal((0, -6500), (The.Cash.currencyAmount, DayStatistics.Today.Cost));
        Assert.NotNull(EvChargingStation.Active);
    }

    [Fact]
    public void BuyingABusinessWithoutEnoughCashLeadsToThePacks()
    {
        Have(22, 100);
        Lot(StraitArea.Id)!.Interact();
        Player.Wait(1);
        Player.ClickOn("Tablet expand arrow left");
        Player.Wait(1);
        Player.ClickOn("Tablet expand arrow right");
        Player.Wait(1);
        AssertReadsWell();
        Player.ClickOn("Unlock boat_fuel");
        Assert.True(Player.Until(() => Tablet.ShownPage is PacksPage, 4));
        Assert.False(IsOwned(StraitArea.Id));
    }

    [Fact]
    public void ChargersAreOnlySoldToOwnersOfTheLot()
    {
        Have(10, 2000);
        Player.Tap("Tab");
        Player.Wait(1);
        Player.ClickOn("EV Charging");
        Player.Wait(0.2);
        Assert.Contains("Level 10  ·  $6,500", Player.Texts());
        Assert.DoesNotContain("EV Charger", Player.Texts());
        AssertReadsWell();
        Grant(ChargingArea.Id);
        Player.Wait(0.3);
        Assert.Contains("EV Charger", Player.Texts());
        Assert.Equal(3, StationCapacity.Room(Catalogue.Find(Furnitures.FurnitureTypes.EvCharger)));
    }

    [Fact]
    public void ANewLevelAnnouncesItsBusiness()
    {
        The.Stars.panel!.QueueLevelReward(Charging.requiredLevel);
        Assert.True(Player.Until(() => Window == "level_up_reward", 5));
        Player.Wait(2);
        Assert.Contains(Charging.title, Player.Texts());
        AssertReadsWell();
    }
}
