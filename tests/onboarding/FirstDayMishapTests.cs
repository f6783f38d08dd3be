using Tollaven.Play;
using Xunit;
using static Tollaven.StationOnboardingStep.Kind;

namespace Tollaven.Tests;

public sealed class FirstDayMishapTests : FirstDayTest
{
    [Fact]
    public void BinnedGoodsAndSpentMoneyAreReplaced()
    {
        FollowTo("STOCK YOUR SHELF");
        Bin();
        FollowTo(OrderDrink);
        Spend();
        FollowTo("STOCK YOUR FRIDGE");
        Bin();
        FollowTo(OrderFuel);
        Spend();
        FollowTo("FUEL MONEY ADDED");
        Assert.Equal(FirstDay.fuel.BoxPrice, The.Cash.currencyAmount, 2);
        Spend();
        FollowToTheSecondDay();

        static void Bin() => The.Player.playersCurrentProductBoxInHand!.ThrowToTrash(default);
        static void Spend() =>
            The.Cash.IncreaseCurrencyAndSave(-The.Cash.currencyAmount, "shop_order", showUI: false, showInDayStatistics: true);
    }

    [Fact]
    public void EarlyFuelOrdersAndHiredStaffDontBlockTheLessons()
    {
        FollowTo(TakeChips);
        foreach (var worker in ActiveSet<Worker>.Snapshot([]))
            worker.BeginShift("free");
        Cart.AddNewOrder(FirstDay.fuel);
        Cart.GiveOrders();
        var truck = The.Fuel.truck;
        Assert.True(Player.Until(() => truck.IsWaitingForFuelService, 90));
        Assert.Equal(TakeChips, FirstDay.Current);
        ActiveSet<FuelStorageFuelPlace>.First()!.FillFromWorker(truck.hose);
        FollowToTheSecondDay();
    }

    [Fact]
    public void AFidgetNeverGetsStuck()
    {
        var fidget = new Fidget(Player);
        FollowTo(Walk);
        while (FirstDay.Active)
        {
            fidget.FoolAround();
            var step = Lessons.CurrentTutorialIndex;
            FollowUntil(() => Lessons.CurrentTutorialIndex > step || !FirstDay.Active, 400);
        }
        FollowToTheSecondDay();
    }
}
