using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class BalanceTests : StationTest
{
    static string CashShown => The.Hud.cash.Amount.Text;

    [Fact]
    public void BalancesSurviveAPowerCutWhileCoinsFly()
    {
        The.Cash.IncreaseCurrencyAndSave(12.5f, "customer_payment", showInDayStatistics: true);
        The.Cash.IncreaseCurrencyAndSave(-40, "shop_order", showInDayStatistics: true);
        The.Cash.IncreaseCurrencyAndSave(100, "customer_payment", showInDayStatistics: true);
        The.Energy.IncreaseCurrencyAndSave(-3, "energy_use");
        The.Chips.IncreaseCurrencyAndSave(70, "gameplay");
        Player.Wait(0.4);
        Assert.Equal("13", CashShown); // the coins are still on their way
        Player.LosePower();
        var store = Player.App.Store;
        Assert.Equal((112.5f, 17, 112.5f, -40f),
            (The.Cash.currencyAmount, The.Energy.currencyAmount, store.Get("Income", 0f), store.Get("Cost", 0f)));
        Assert.Equal(70, The.Chips.currencyAmount);
        Assert.Equal(StationCurrencyFormatter.Compact(112.5, "$").TrimStart('$'), CashShown);
    }

    [Theory]
    [InlineData(20_000)]
    [InlineData(140_000)]
    [InlineData(20_000_000)]
    public void SalesAddUpToTheCentAtAnyBalance(int fortune)
    {
        SetCash(fortune);
        using (StationPreferenceBatch.Begin())
        {
            for (var i = 0; i < 999; i++)
                The.Cash.IncreaseCurrencyAndSave(2.63f, "customer_payment", showUI: false, showInDayStatistics: true);
        }
        Player.LosePower();
        Assert.Equal((fortune + 2627.37, 2627.37), (The.Cash.currencyAmount, DayStatistics.Today.Income));
    }

    [Fact]
    public void CoinsFlyOnlyAfterTheWindowHasClosed()
    {
        var window = Station.Add(new StationWindow("test", "SETTINGS", new(400, 300)));
        window.Open();
        The.Cash.IncreaseCurrencyAndSave(10);
        The.Cash.IncreaseCurrencyAndSave(50);
        Player.Wait(3);
        Assert.Equal("40", CashShown);
        window.Close();
        Assert.True(Player.Until(() => CashShown == "100", 3));
    }

    [Fact]
    public void EnergyIsOnlySpentIfThereIsEnough()
    {
        var button = Station.Add(new Node("Deliver now"));
        Assert.False(button.Add(new EnergyUser(21)).TryUseEnergy());
        Player.Wait(0.5);
        Assert.Equal(20, The.Energy.currencyAmount);
        Assert.Contains("Not enough energy", Player.Texts());
        Assert.True(button.Add(new EnergyUser(20)).TryUseEnergy());
        Assert.Equal(0, The.Energy.currencyAmount);
        The.Energy.IncreaseCurrencyAndSave(Money.Most);
        The.Energy.IncreaseCurrencyAndSave(1);
        Assert.Equal(Money.Most, The.Energy.currencyAmount);
    }

    [Theory]
    [InlineData("nothing", "energy_shop")]
    [InlineData("a second click", "energy_shop")]
    [InlineData("energy arrives", "")]
    [InlineData("the button goes", "")]
    public void EnergyShopOpensAfterTheNoticeIfStillNeeded(string change, string window)
    {
        var user = Station.Add(new Node("Deliver now")).Add(new EnergyUser(21));
        user.TryUseEnergy();
        Player.Wait(1);
        Assert.Equal("", Window);
        if (change == "a second click")
            user.TryUseEnergy();
        else if (change == "energy arrives")
            The.Energy.IncreaseCurrencyAndSave(1);
        else if (change == "the button goes")
            user.Node.Active = false;
        Player.Wait(0.7);
        Assert.Equal(window, Window);
        Assert.DoesNotContain("Not enough energy", Player.Texts());
    }

    [Fact]
    public void ChipsAreShownFromTheInvitationOnEvenAtZero()
    {
        var chips = The.Hud.chips;
        CasinoIntro.State = CasinoIntro.StoryState.Unavailable;
        Assert.True(Player.Until(() => !chips.Active, 1));
        CasinoIntro.State = CasinoIntro.StoryState.Invitation;
        Assert.True(Player.Until(() => chips.Active && chips.Amount.Text == "0", 1));
        The.Chips.IncreaseCurrencyAndSave(1500, "rewarded_ad");
        Assert.True(Player.Until(() => chips.Amount.Text == "1.5K", 3));
        Assert.Equal(1500, new Store(Player.Data).Get("Chip", 0f));
    }
}
