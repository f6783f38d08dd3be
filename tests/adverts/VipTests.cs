using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class VipTests : StoreTest
{
    void Pass(double days) => Player.App.Calendar.Skip(TimeSpan.FromDays(days));

    [Fact]
    public void WeeklyPassWorksFromPurchaseToExpiry()
    {
        Player.Wait(0.5);
        Tap("V");
        Assert.Contains("SAVE 30%", Player.Texts());
        AssertReadsWell();
        Click("$4.99 / WEEK", "TAKE IT");
        Assert.Equal(new(1040, 120, 10000), Balances);
        AssertReadsWell();
        Click("COLLECT GIFTS");
        AssertReadsWell();
        Assert.False(StationVip.ClaimGift());
        Player.Wait(5);
        Assert.Equal(("", new Bundle(1340, 150, 12000)), (Window, Balances));

        // The window for the next gift opens automatically, but only once.
        Pass(1);
        Player.Wait(1);
        Assert.Equal("vip_offer", Window);
        Tap("Escape");
        Player.Wait(5);
        Assert.Equal("", Window);
        Tap("V", "E");
        Player.Wait(1);
        Assert.Equal(new(1640, 180, 14000), Balances);

        Tap("1");
        Click("Free Cash");
        Assert.Equal(1690, The.Cash.currencyAmount);
        Assert.Equal(["VIP 4", "VIP 5"], Player.Texts().Where(text => text.StartsWith("VIP")));
        Pass(6.01);
        Player.Wait(0.5);
        Assert.DoesNotContain(Player.Texts(), text => text.StartsWith("VIP"));
        Assert.False(StationVip.GiftWaiting);

        // There is only one welcome gift.
        Buy("vip_monthly");
        Assert.Equal(1690, The.Cash.currencyAmount);
        Assert.InRange((StationVip.ExpiresUtc - Player.App.Calendar.Utc).TotalDays, 27.9, 31);
    }

    [Fact]
    public void DailyGiftIsSavedInOneWrite()
    {
        StationVip.Extend(Player.App.Calendar.Utc.AddDays(7));
        var writes = 0;
        void Count() => writes++;
        AtomicSaveFile.Written.Add(Count);
        Assert.True(StationVip.ClaimGift());
        AtomicSaveFile.Written.Remove(Count);
        Player.LosePower();
        Assert.Equal((1, new Bundle(340, 50, 2000), false), (writes, Balances, StationVip.GiftWaiting));
    }

    [Fact]
    public void RenewalGivesNoWelcomeGiftAndAnOldReceiptDoesNotShortenThePass()
    {
        var now = Player.App.Calendar.Utc;
        StationVip.GrantPlan(new("vip_monthly", "a") { EndUtc = now.AddDays(30), IsRenewal = true }, requested: false);
        StationVip.GrantPlan(new("vip_weekly", "b") { EndUtc = now.AddDays(7) }, requested: true);
        Assert.Equal((now.AddDays(30), 40), (StationVip.ExpiresUtc, The.Cash.currencyAmount));
    }

    [Theory]
    [InlineData(2.99, 9.99, 22)]
    [InlineData(3, 13, 0)]
    [InlineData(0, 9.99, 0)]
    public void MonthlyPassSaves(decimal weekly, decimal monthly, int share) => Assert.Equal(share, VipPlan.Saving(weekly, monthly));
}
