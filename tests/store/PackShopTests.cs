using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class PackShopTests : StoreTest
{
    static Currency? Packs => Computer.isOpen ? (Computer.OnboardingTablet.ShownPage as PacksPage)?.selectedPack : null;

    [Fact]
    public void WithTooLittleCashTheCartOpensThePacksAndIsKept()
    {
        SetCash(5);
        Tap("Tab");
        Click("Buy Chips", "BUY");
        Assert.Contains("Opening cash shop…", Player.Texts());
        Player.Wait(1.1);
        Assert.Equal(Currency.Cash, Packs);
        Click("Buy cash_450", "TAKE IT");
        Tap("Tab", "Tab");
        Click("BUY");
        Assert.Equal(447, The.Cash.currencyAmount);
    }

    [Theory]
    [InlineData("cash arrives")]
    [InlineData("the tablet closes")]
    [InlineData("lessons run")]
    public void TheCashPacksDoNotOpenIfTheyAreNoLongerNeeded(string meanwhile)
    {
        if (meanwhile == "lessons run")
            The.Lessons.GoTo((int)StationOnboardingStep.Kind.OrderDrink);
        Tap("Tab");
        Computer.OfferMoneyPacks("cart", 100);
        if (meanwhile == "cash arrives")
            SetCash(100);
        else if (meanwhile == "the tablet closes")
            Tap("Tab");
        Player.Wait(2);
        Assert.Null(Packs);
    }

    [Fact]
    public void TheChosenPriceIsKeptWhileThePlayerBuysEnergy()
    {
        The.Energy.IncreaseCurrencyAndSave(-20);
        var (panel, cola) = (Station.Below().OfType<PricePanel>().Single(), Catalogue.Find("Cola")!);
        panel.Open(cola);
        Player.Hold("D", 6);
        var wanted = Player.Texts().Where(text => text.StartsWith('$')).ToList();
        Click("SET PRICE");
        Player.Wait(1.6);
        Assert.Equal(Currency.Energy, Packs);
        Assert.DoesNotContain("SET PRICE", Player.Texts());
        Click("Buy energy_100", "TAKE IT");
        Tap("Escape");
        Assert.Equal(wanted, Player.Texts().Where(text => text.StartsWith('$')));
        Click("SET PRICE");
        Assert.True(cola.unitSalePrice > cola.marketPrice);
        Assert.Equal("", Window);
        Assert.False(The.Day.stopTimer);
    }

    [Fact]
    public void ThePacksCloseTogetherWithTheWindowBehindThem()
    {
        var window = Station.Add(new StationWindow("test", "", new(800, 600)));
        window.Open();
        window.Content.Add(new EnergyUser(99)).TryUseEnergy();
        Player.Wait(2.2);
        Assert.Equal("test energy_shop", Window);
        window.Close();
        Assert.Equal(("", 1f, SimulationPlayer.States.None), (Window, window.Opacity, The.Player.State));
    }

    [Fact]
    public void ChipPacksOpenOverACasinoGameAndLeadBackToIt()
    {
        var closed = 0;
        Assert.False(Computer.OpenChipPacksFromSlot(() => closed++));
        using var seated = The.Player.playerScript.Occupy(SimulationPlayer.States.InSlotMachine);
        Assert.True(Computer.OpenChipPacksFromSlot(() => closed++));
        Assert.False(Computer.OpenChipPacksFromSlot(() => closed++));
        Player.Wait(0.6);
        Assert.Equal(Currency.Chips, Packs);
        Tap("Escape");
        Assert.Equal((1, SimulationPlayer.States.InSlotMachine), (closed, The.Player.State));
    }

    [Fact]
    public void AnAdvertPaysItsRewardAndTheWaitForTheNextIsSaved()
    {
        Tap("1");
        Click("Free Chips");
        Player.Wait(21);
        Player.LosePower();
        Assert.Equal(new(40, 20, 100), Balances);
        Assert.False(The.RewardedAds.IsRewardedVideoAdAvailable());
        Player.App.Calendar.Skip(TimeSpan.FromMinutes(5));
        Assert.True(The.RewardedAds.IsRewardedVideoAdAvailable());
    }

    [Fact]
    public void AProductThatNeedsAnAdvertIsAddedOneBoxAtATime()
    {
        var item = Catalogue.Items.Single(item => item.isRV);
        The.Stars.JumpToLevel(item.levelToOrder);
        Tap("Tab");
        Click("Drinks");
        Computer.OnboardingTablet.Goods.Reveal(item);
        Player.Wait(0.6);
        AssertReadsWell();
        Click("WATCH AD");
        Tap("Escape");
        Assert.False(Cart.HasOrders);
        Player.Wait(2);
        Click("WATCH AD");
        Player.Wait(21);
        Tap("Escape");
        Click("More " + item.itemName);
        Assert.Equal(item.BoxPrice, Cart.totalPrice);
    }
}
