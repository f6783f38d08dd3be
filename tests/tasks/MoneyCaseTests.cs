using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class MoneyCaseTests : StationTest
{
    void OpenCard()
    {
        Player.WalkTo(Player.PlaceOf("Money case"), 2.5f);
        Player.Aim(Player.PlaceOf("Money case"));
        Player.Tap("E");
        Player.Wait(0.5);
        Assert.Equal("physical_reward", Window);
    }

    [Fact]
    public void AnAdvertPaysOnceAndRaisesTheNextReward()
    {
        OpenCard();
        Player.Tap("Escape");
        OpenCard();
        Assert.Contains("+$50.00", Player.Texts());
        AssertReadsWell();

        Player.Tap("E");
        Assert.True(Player.Until(() => The.Cash.currencyAmount > 40, 30));
        Player.LosePower();
        Assert.Equal(90, The.Cash.currencyAmount);
        OpenCard();
        Assert.Contains("+$60.00", Player.Texts());
        Assert.Contains(Player.Texts(), text => text is ['4' or '5', ':', _, _]); // until the next advert
    }

    [Fact]
    public void TheCaseKeepsItsDistanceAndCanStillBeOpened()
    {
        var home = Player.PlaceOf("Money case");
        Player.WalkTo(home, 0.2f);
        Player.Wait(1);
        Assert.InRange(Geometry.FlatDistance(Player.PlaceOf("Money case"), The.Player.Feet), 1.2, 1.8);
        OpenCard();
    }

    [Fact]
    public void ACancelledAdvertPaysNothingAndLeavesTheCardOpen()
    {
        OpenCard();
        Player.ClickOn("WATCH AD");
        Player.Wait(2);
        Player.Tap("Escape");
        Player.Wait(1);
        Assert.Equal((40, 50, "physical_reward"), (The.Cash.currencyAmount, MoneyRV.RewardAmount, Window));
    }

    [Fact]
    public void TheVipPassNeedsNoAdvertAndTheRewardHasALimit()
    {
        Player.App.Store.Set("MoneyPhysicalRVSaveKey", 10);
        StationVip.Extend(Player.App.Calendar.Utc.AddDays(7));
        StationVip.ClaimGift();
        OpenCard();
        Assert.Contains("No ad needed with your VIP Pass!", Player.Texts());
        var before = The.Cash.currencyAmount;
        Player.Tap("E");
        Player.Wait(0.2);
        Player.Tap("E"); // does nothing during the animation
        Player.Wait(0.2);
        Assert.Equal((before + 150, 150, ""), (The.Cash.currencyAmount, MoneyRV.RewardAmount, Window));
    }
}
