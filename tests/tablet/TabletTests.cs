using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class TabletTests : StationTest
{
    static OrderComputerUI Computer => The.Orders.orderComputerUI;
    static List<OrderManager.Order> Ordered => The.Orders.orderManager.orders;
    static int Level { set => The.Stars.JumpToLevel(value); }

    void Open()
    {
        Player.Tap("Tab");
        Player.Wait(0.6);
    }

    void Click(params string[] buttons)
    {
        foreach (var button in buttons)
        {
            Player.ClickOn(button);
            Player.Step();
        }
    }

    void Reads(params string[] texts) => Assert.All(texts, text => Assert.Contains(text, Player.Texts()));

    [Fact]
    public void TheCartCanOnlyBeBoughtIfThePlayerCanPay()
    {
        Open();
        Assert.DoesNotContain("Stock is on the way", Player.Texts());
        Click("Buy Chips", "Buy Cookies", "More Chips", "Remove Cookies", "BUY");
        Assert.Equal(40 - 16, The.Cash.currencyAmount);
        Assert.Equal(["Chips", "Chips"], Ordered.Select(order => order.itemName));
        Reads("$24", "Cart (0)", "Stock is on the way");

        Click("Buy Chips", "Buy Chips", "Buy Chips", "Buy Chips", "BUY");
        Assert.Equal((24, 2), (The.Cash.currencyAmount, Ordered.Count));
        Reads("$32.00", "Not enough cash");
        Click("Less Chips", "BUY");
        Assert.Equal((0, 5), (The.Cash.currencyAmount, Ordered.Count));

        Click("Statistics");
        Reads("$0.00", "$40.00", "-$40.00");
    }

    [Fact]
    public void ABalanceShownAsEightDollarsCanPayEightDollars()
    {
        Player.App.Store.Set("Money", 7.999999f);
        Player.App.Store.Save();
        Player.LosePower();
        Open();
        Click("Buy Chips", "BUY");
        Assert.True(The.Orders.orderManager.HasPendingOrder(Catalogue.Find("Chips")!));
        Reads("$0");
    }

    [Fact]
    public void EverythingForSaleIsFoundByFollowingTheTabs()
    {
        Level = 25;
        Open();
        var tablet = Computer.OnboardingTablet;
        var forSale = Catalogue.Items
            .Where(item => item.isFuel || item.itemType is > 0 and <= DeliveryItemType.ItemTypes.EnergyShot)
            .Where(item => !item.NeedsAdvert).ToList();
        foreach (var item in forSale)
        {
            Click("Messages");
            for (var i = 0; i < 2 && tablet.NavigationForOnboarding(item) is { } next; i++)
                Click(next.Name);
            tablet.Goods.Reveal(item);
            Click("Buy " + item.itemName);
        }
        Assert.Equal(forSale, Cart.orders.Select(row => row.data));
        Click("Clear");
        Reads("Your cart is empty");
    }

    [Fact]
    public void ACardUnlocksWhileThePlayerLooksAtIt()
    {
        Open();
        Click("Buy Chocolate Bar");
        Assert.False(Cart.HasOrders);
        Assert.DoesNotContain("NEW", Player.Texts());
        Level = 2;
        Player.Step();
        Click("Buy Chocolate Bar");
        Assert.True(Cart.HasOrderFor(Catalogue.Find("Chocolate Bar")!));
        Reads("NEW");
    }

    [Fact]
    public void FuelLoadsAreCountedOnTheirCardUpToWhatAStationHolds()
    {
        Level = 12;
        Computer.OpenFuelProductsUI();
        Player.Wait(0.6);
        Click("Less Fuel 200 L to buy", "More Fuel 200 L to buy", "More Fuel 200 L to buy");
        Reads("$450.00");
        Click("Buy Fuel 200 L");
        Player.Wait(0.3);
        Reads("$300.00", "You can not buy this item more than 2");
        Click("Market", "Fuel Products");
        Assert.DoesNotContain("$450.00", Player.Texts());
    }

    [Fact]
    public void OnlyFuelIsLeftOutOfAnOrderWhileATankerIsOnItsWay()
    {
        SetCash(100);
        Open();
        Click("Fuel Products", "Buy Fuel 25 L", "BUY", "Buy Fuel 25 L", "Market", "Buy Chips", "BUY");
        Player.Wait(0.3);
        Reads("$72", "Cart (0)", "You already have a fuel order on the way");
        Assert.Single(Ordered);
    }

    [Theory]
    [InlineData("Tab", false)]
    [InlineData("Escape", true)]
    public void ClosingTheTabletReleasesEverythingItHeld(string key, bool dayWasHeld)
    {
        using var held = dayWasHeld ? The.Day.HoldTimer() : null;
        Open();
        Assert.Equal((true, SimulationPlayer.States.InOrderComputer), (The.Day.stopTimer, The.Player.State));
        Assert.DoesNotContain("SHOP", Player.Texts());
        Assert.NotNull(Player.App.Look.Covered);

        // Opening the tablet while it closes continues the same visit.
        Player.Tap(key);
        Player.Wait(0.2);
        Assert.Null(Player.App.Look.Covered);
        Computer.OpenUI();
        Player.Wait(0.6);
        Assert.True(Computer.isOpen);

        Player.Tap(key);
        Player.Wait(0.5);
        Assert.Equal((dayWasHeld, SimulationPlayer.States.None), (The.Day.stopTimer, The.Player.State));
        Assert.True(Player.App.Input.CapturesMouse);
        Assert.Null(Player.App.Look.Covered);
        Reads("SHOP");
    }

    [Theory]
    [InlineData("Tab", "shop")]
    [InlineData("P", "settings")]
    [InlineData("O", "limited_offer")]
    [InlineData("T", "tasks")]
    [InlineData("1", "money_shop")]
    public void AKeyPressedWhileTheTabletClosesWorksAfterwards(string key, string view)
    {
        Open();
        Player.Tap("Escape");
        Player.Wait(0.1);
        Player.Tap(key);
        Player.Wait(0.6);
        Assert.Equal([view], OnboardingModalScope.OpenViews);
    }

    [Fact]
    public void AMovingTabletTakesNoClicks()
    {
        Open();
        var chips = Player.ButtonAt("Buy Chips");
        Player.Tap("Tab");
        Player.Click(chips);
        Player.Wait(0.5);
        Player.Tap("Tab");
        Player.Click(chips);
        Assert.False(Cart.HasOrders);
    }

    [Fact]
    public void MessagesListTasksUntilTheyAreClaimed()
    {
        StationTaskProgress.Record(GameTaskTypes.TaskType.FillVehicle, 2);
        Open();
        Click("Messages");
        Reads("Fill 12 vehicles", "2 / 12");
        foreach (var task in The.Tasks.Sets.SelectMany(set => set.Tasks))
            task.isClaimed = true;
        Player.Wait(1.1);
        Reads("No station task updates right now");
    }

    [Theory]
    [InlineData(0.5f, 0.5f)]
    [InlineData(1.5f, 1f)]
    [InlineData(0f, 0f)]
    [InlineData(null, 0f)] // unknown
    public void TheTabletShowsTheLevelOfTheComputersBattery(float? level, float share)
    {
        Open();
        var battery = Station.Below().OfType<TabletBattery>().Single();
        battery.Show(level);
        Player.Step();
        var room = battery.Below().OfType<Panel>().Single();
        Assert.Equal(share, room.IsActive ? room.OnScreen.Width / ((Element)room.Parent!).OnScreen.Width : 0, 2);
    }
}
