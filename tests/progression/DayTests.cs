using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class DayTests : StationTest
{
    static OrderItemData FuelPack => Catalogue.Find("Fuel 25 L")!;

    double lastService;
    float spent;
    DayTotals closing;

    /// <summary>Does all the work at the station at once.</summary>
    void Work()
    {
        Player.App.Step(0.1);
        if (Player.App.Game.Now < lastService + 0.8)
            return;
        lastService = Player.App.Game.Now;
        if (Window == "level_up_reward")
            Player.Tap("Escape");
        foreach (var counter in Station.InChildren<CheckoutCounter>().ToList())
        {
            counter.TryStaff(The.Day);
            counter.ServeNext();
        }
        var (fuel, cart) = (The.Fuel, The.Orders.orderCartManager);
        if (fuel.currentFuel < 50 && fuel.truck.IsTruckAvailableForOrder() && The.Cash.currencyAmount >= FuelPack.BoxPrice)
        {
            cart.AddNewOrder(FuelPack);
            cart.GiveOrders();
            spent += FuelPack.BoxPrice;
        }
        Crew.UnloadTanker();
        Crew.FillCars();
    }

    bool WorkUntil(Func<bool> done, double seconds)
    {
        for (var end = Player.App.Game.Now + seconds; Player.App.Game.Now < end && !done();)
            Work();
        return done();
    }

    static int Size(Node branch) => branch.Get<Car>() != null ? 0 : 1 + branch.Sum(Size); // without cars: their number changes

    void Sleep()
    {
        Assert.True(WorkUntil(() => DayNightCycle.AllServiceDone, 400), $"Somebody keeps day {The.Day.day} from ending.");
        Player.Wait(2);
        while (Window != "")
        {
            Player.Tap("Escape");
            Player.Wait(0.5);
        }
        closing = DayStatistics.Today;
        Player.Tap("N");
        Assert.True(Player.Until(() => Window == "level_results", 3));
        Player.Wait(2.5);
    }

    void GetUp()
    {
        Player.Tap("Escape");
        Assert.True(Player.Until(() => Window == "day_reward", 2));
        Player.Tap("Escape");
        Player.Wait(0.1);
        Assert.Equal("", Window);
    }

    [Fact]
    public void ThirtyDaysEndWithTheRightResults()
    {
        var sizes = new List<(int Nodes, long Memory)>();
        for (var day = 1; day <= 30; day++)
        {
            Assert.Equal(day, The.Day.day);
            MarketArea.FillShelves();
            spent = 0;
            var (money, stars) = (The.Cash.currencyAmount, The.Stars.exp);
            Assert.True(WorkUntil(() => The.Day.dayPart == DayNightCycle.DayParts.End, 130));
            Sleep();

            var (profit, served) = (The.Cash.currencyAmount - money, The.Stars.exp - stars);
            Assert.True(profit > 0 && spent > 0);
            Assert.Equal(served, closing.Customers);
            Assert.Contains($"Sales +${profit + spent:0.00} Costs -${spent:0.00} Profit +${profit:0.00}", string.Join(' ', Player.Texts()));
            GetUp();
            Assert.Equal(default, DayStatistics.Today);
            sizes.Add((Size(Station), GC.GetTotalMemory(forceFullCollection: true)));
        }
        // The number of people changes all the time, so this compares the averages of ten mornings.
        var (early, late) = (sizes[2..12].Average(size => size.Nodes), sizes[20..].Average(size => size.Nodes));
        Assert.True(late < early + 30, $"Things pile up: {early}, later {late}");
        Assert.True(sizes[29].Memory < sizes[4].Memory + 4_000_000, $"Memory grows: {sizes[4].Memory}, later {sizes[29].Memory}");
    }

    [Fact]
    public void ThreeDaysOfManualWorkMakeMoney()
    {
        var shopkeeper = new Shopkeeper(Player);
        for (var day = 1; day <= 3; day++)
        {
            var money = The.Cash.currencyAmount;
            Assert.True(shopkeeper.WorkUntil(() => The.Day.dayPart == DayNightCycle.DayParts.End && DayNightCycle.AllServiceDone, 600));
            Sleep();
            Assert.True(The.Cash.currencyAmount > money);
            GetUp();
        }
        Assert.Equal(4, The.Day.day);
        Assert.True(The.Stars.level > 1);
    }

    [Fact]
    public void DayContinuesWhereItWasAfterAPowerCut()
    {
        void Cut() => Player.LosePower().Wait(3.5);

        Player.Wait(4);
        The.Day.DebugSetHour(15.95f);
        Player.Wait(2);
        Cut();
        Assert.InRange(The.Day.CurrentGameHour, 15.9f, 17);

        The.Day.DebugSetHour(21.9f);
        Assert.True(Player.Until(() => The.Day.dayPart == DayNightCycle.DayParts.End, 5));
        DayStatistics.Book(new(Currency.Cash, 7, "gameplay", CountsForDay: true));
        Cut();
        Assert.Equal((1, DayNightCycle.DayParts.End, 7f), (The.Day.day, The.Day.dayPart, DayStatistics.Today.Income));

        // Yesterday's results are never part of today, even if the player hasn't read them.
        Sleep();
        Cut();
        Assert.Equal((2, DayNightCycle.DayParts.Started, 0f), (The.Day.day, The.Day.dayPart, DayStatistics.Today.Income));
        Assert.InRange(The.Day.CurrentGameHour, 8, 9);
        Assert.Equal("day_reward", Window);
        Player.Tap("Return");

        The.Day.DebugSetHour(21.9f);
        Assert.True(Player.Until(() => The.Day.dayPart == DayNightCycle.DayParts.End, 5));
        Sleep();
        var (money, energy) = (The.Cash.currencyAmount, The.Energy.currencyAmount);
        GetUp();
        Cut();
        Assert.Equal((3, "", money + 15, energy + 5), (The.Day.day, Window, The.Cash.currencyAmount, The.Energy.currencyAmount));
    }

    [Fact]
    public void EndDayButtonTurnsThePlayerToEverybodyWhoIsWaiting()
    {
        MarketArea.FillShelves();
        Assert.True(Player.Until(() => The.Day.dayPart == DayNightCycle.DayParts.End, 130));
        Player.Wait(40); // all have reached their places
        var car = ActiveSet<Pump>.First(pump => pump.currentCar != null)!.currentCar!;
        var waiting = The.Customers.marketCustomers.Count + The.Traffic.Cars.Count(each => each.AwaitsService);
        var looks = new List<(string Toast, float Yaw)>();
        for (var press = 0; press <= waiting; press++)
        {
            Player.Tap("N");
            Player.Wait(0.7);
            looks.Add((The.Toasts.Shown, The.Player.player.WorldRotation.Yaw()));
        }

        Assert.Equal((1, false, false), (The.Day.day, The.Day.IsChanging, The.Day.JobsDone));
        Assert.Contains(looks, look => look.Toast == "A customer is waiting at the checkout. Serve them to end the day.");
        var atCar = looks.First(look => look.Toast == "A car is waiting for fuel. Fill it up to end the day.");
        Assert.Equal(0, Geometry.AngleTo(atCar.Yaw, (car.Node.WorldPosition - The.Player.Feet).Yaw()), 2f);
        Assert.Equal(waiting, looks.DistinctBy(look => MathF.Round(look.Yaw, 1)).Count());
        Assert.Equal(looks[0].Yaw, looks[^1].Yaw, 0.1f);
    }

    [Fact]
    public void TimerStopsForTheTabletAndWaitsForLessons()
    {
        Player.Wait(5);
        Player.Tap("Tab");
        var hour = The.Day.CurrentGameHour;
        Player.Wait(5);
        Assert.Equal(hour, The.Day.CurrentGameHour);
        Player.Tap("Tab");

        The.Lessons.GoTo(StationOnboardingStep.Order.Length - 1);
        using var unfinished = UIComponents.HelperSilenced.Take();
        The.Day.DebugSetHour(21.95f);
        Player.Wait(12);
        var held = (The.Day.dayPart, Player.Texts().Contains("21:59"));
        The.Lessons.GoTo(StationOnboardingStep.Order.Length);
        Assert.Equal((DayNightCycle.DayParts.Started, true), held);
        Assert.True(Player.Until(() => Player.Texts().Contains("END DAY"), 1));
    }

    [Fact]
    public void GiftIsOnlyDoubledIfTheAdvertWasWatchedToItsEnd()
    {
        Player.Wait(4);
        The.Day.DebugSetHour(21.9f);
        Assert.True(Player.Until(() => The.Day.dayPart == DayNightCycle.DayParts.End, 5));
        Sleep();
        var money = The.Cash.currencyAmount;
        Player.Tap("Return");
        Assert.True(Player.Until(() => Window == "day_reward", 2));
        Player.Wait(1.2);
        Player.ClickOn("2x COLLECT");
        Player.Wait(2);
        Player.Tap("Escape");
        Player.Wait(1.2);
        Assert.Equal(("day_reward", money), (Window, The.Cash.currencyAmount));

        Player.ClickOn("2x COLLECT");
        Assert.True(Player.Until(() => Window == "house_advert", 25));
        Assert.Equal((money + 30, 200f, 0f), (The.Cash.currencyAmount, The.Chips.currencyAmount, DayStatistics.Today.Income));
    }
}
