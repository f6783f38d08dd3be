using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class RentTests : CoffeeShopTest
{
    void Skip(double hours) => Player.App.Calendar.Skip(TimeSpan.FromHours(hours));

    /// <summary>Lets time pass while the player is in the game.</summary>
    void Stay(double hours)
    {
        for (var passed = 0.0; passed < hours; passed += 0.1)
        {
            Skip(0.1);
            Player.Wait(0.6);
        }
    }

    void StayAway(double hours)
    {
        Player.App.SetFocus(false, paused: true);
        Skip(hours);
        Player.App.SetFocus(true);
        Player.Wait(1.2);
    }

    [Fact]
    public void TheBoxFillsOnceTheCafeIsOpenAndSettingTheClockNeverGivesMoreThanAFullBox()
    {
        Own("1000", cash: 1000);
        Skip(9);
        Assert.Equal((0, -1, false), (Shop.Rent, Shop.RentSecondsToFull, Shop.Node.Part("Rent sign").Active));
        Shop.Renovate("1100");
        Skip(2);
        Assert.True(Shop.Buy(2));
        Assert.Equal((200, 425), (Shop.Rent, Shop.RentCap));
        Skip(-30);
        Assert.Equal(200, Shop.Rent);
        Skip(9000);
        Assert.True(Shop.CollectRent(default));
        Assert.False(Shop.CollectRent(default));
        Assert.Equal(600 + 425, The.Cash.currencyAmount);
        Skip(-9000);
        Player.Wait(1);
        Skip(4);
        Assert.Equal(425, Shop.Rent);
    }

    [Fact]
    public void TheSignPaysAndEmptiesTheBoxInASingleWrite()
    {
        Own("1100");
        var sign = Shop.Node.Part("Rent sign").WorldPosition;
        Player.WalkTo(sign with { Y = 0.28f, Z = sign.Z + 1.5f });
        Player.Aim(sign);
        foreach (var hours in new[] { 1, 4 })
        {
            Stay(hours);
            AssertReadsInEveryLanguage();
        }
        Assert.Contains(Player.Labels(), label => label.Text == "Box full");
        Player.Tap("E");
        Player.LosePower();
        Assert.Equal((400, 0), (The.Cash.currencyAmount, Shop.Rent));
    }

    [Theory]
    [InlineData("9x/3", 1000, "abc", "3303", 575)]
    [InlineData("11", -5, "99999999999999999999", "1100", 0)]
    [InlineData("11111", 50, "9000000000000000000", "1111", 50)]
    public void WrongValuesInASavedGameAreCorrected(string stars, float rent, string instant, string expectedStars, int expectedRent)
    {
        Own("");
        Game.Store.Set("CoffeeShop.Stars", stars);
        Game.Store.Set("CoffeeShop.Rent", rent);
        Game.Store.Set("CoffeeShop.RentSince", instant);
        Game.Store.Set("ShopRent.LeftAt", instant);
        StationPreferenceBatch.Save();
        Player.LosePower().Wait(1.5);
        Assert.Equal((expectedStars, expectedRent, ""), (Shop.StarDigits, Shop.Rent, Window));
    }

    [Fact]
    public void TheReportNeedsTenMinutesTwentyDollarsAndAQuietMoment()
    {
        Own("1100");
        StayAway(0.17);
        StayAway(0.16);
        Assert.Equal(("", 33), (Window, Shop.Rent));

        using (The.Player.playerScript.Hold())
        {
            StayAway(500);
            Assert.Equal("", Window);
        }
        Player.Wait(1);
        Assert.Contains("Away for 99h 00m", Player.Texts());
        AssertReadsInEveryLanguage();
        Player.Tap("Escape");
        Player.Tap("1");
        Player.Tap("1");
        Player.Tap("2");
        Player.Wait(1);
        Assert.Equal((400, 0, "", true), (The.Cash.currencyAmount, Shop.Rent, Window, The.Hud.IsFree));
    }

    [Fact]
    public void AReportThatHadToWaitCountsEveryAbsence()
    {
        Own("1100");
        using (The.Player.playerScript.Hold())
        {
            StayAway(2);
            StayAway(0.09);
        }
        Player.Wait(1);
        Assert.Contains("Away for 2h 06m", Player.Texts());
        Player.Tap("1");
        Player.Wait(1);
        StayAway(0.99);
        Assert.Contains("Away for 1h 00m", Player.Texts());
    }

    [Fact]
    public void TheReportCountsTheTimeBeforeAMinimisedGameWasClosed()
    {
        Own("1100");
        Player.App.SetFocus(false, paused: true);
        Skip(1.99);
        Player.Restart().Wait(1);
        Assert.Contains("Away for 2h 00m", Player.Texts());
    }

    [Fact]
    public void TheReportCountsTheTimeForWhichTheComputerSlept()
    {
        Own("1100");
        Skip(1.99);
        Player.Wait(1);
        Assert.Contains("Away for 2h 00m", Player.Texts());
    }

    [Fact]
    public void OneReportPaysTheRentOfAllOpenShops()
    {
        Own("1100");
        StationExpansions.Grant(ClothingStoreArea.Id);
        StationExpansions.Grant(BakeryArea.Id);
        ShopRenovation.Find(BakeryArea.Id)!.Renovate("2111");
        Player.LosePower().Wait(1);
        var bakery = ShopRenovation.Find(BakeryArea.Id)!;
        Assert.Equal("2111", bakery.StarDigits);
        StayAway(5);
        Assert.Contains("BUNDALOU", Player.Texts());
        Assert.DoesNotContain("OLASOLA", Player.Texts());
        AssertReadsInEveryLanguage();
        Player.Tap("1");
        Player.Wait(1);
        Assert.Equal((400 + bakery.RentCap, 0), (The.Cash.currencyAmount, ShopRenovation.All.Sum(shop => shop.Rent)));
    }

    [Fact]
    public void AnAdvertDoublesTheRentOnlyIfItIsWatchedToTheEnd()
    {
        Own("1100");
        StayAway(2);
        Player.Tap("2");
        Player.Wait(2);
        Player.Tap("Escape");
        Player.Wait(1.5);
        Assert.Equal((0, "rent_away"), (The.Cash.currencyAmount, Window));
        Assert.True(Player.Until(() => The.RewardedAds.IsRewardedVideoAdAvailable(), 60));
        Player.Wait(1.1);
        Player.Tap("2");
        Assert.True(Player.Until(() => !Window.Contains("rent_away"), 40));
        Assert.Equal((400, 0), (The.Cash.currencyAmount, Shop.Rent));
    }
}
