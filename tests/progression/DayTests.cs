using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class DayTests : StationTest
{
    static SimulationSceneComponents Parts => SimulationSceneComponents.Instance!;
    static SimulationGameComponents Balances => SimulationGameComponents.Instance!;
    static DayNightCycle Day => Parts.dayNightCycle;
    static string Window => string.Join(' ', OnboardingModalScope.OpenViews);

    double lastService;
    DayTotals closing;

    /// <summary>A shopkeeper who is everywhere at once.</summary>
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
            counter.TryStaff(Day);
            counter.ServeNext();
        }
        if (!FuelManager.Instance!.IsHaveFuel)
            FuelManager.Instance.AddFuel(100);
        foreach (var pump in ActiveSet<Pump>.Snapshot([]))
        {
            if (pump.currentCar.Alive()?.fuelPlace is { gasPomp: null } filler)
                filler.FillFromWorker(pump.gasPomps.First(nozzle => nozzle.type == filler.type));
        }
    }

    Scene Station => Player.Station!;

    bool WorkUntil(Func<bool> done, double seconds)
    {
        for (var end = Player.App.Game.Now + seconds; Player.App.Game.Now < end && !done();)
            Work();
        return done();
    }

    static int Size(Node branch) => 1 + branch.Sum(Size);

    void Fill() => DebugOptions.All.First(option => option.Name == "Fill_Shelves").Run!();

    void Sleep()
    {
        Assert.True(WorkUntil(() => DayNightCycle.AllServiceDone, 400), $"Nobody may keep day {Day.day} from ending.");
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
    public void MonthOfDaysEndsAndEachCardTellsTheTruth()
    {
        var sizes = new List<(int Nodes, long Memory)>();
        for (var day = 1; day <= 30; day++)
        {
            Assert.Equal(day, Day.day);
            Fill();
            var (money, stars) = (Balances.moneyManager.money, Balances.starManager.exp);
            Assert.True(WorkUntil(() => Day.dayPart == DayNightCycle.DayParts.End, 130));
            Sleep();

            var (earned, served) = (Balances.moneyManager.money - money, Balances.starManager.exp - stars);
            Assert.True(earned > 0);
            Assert.Equal(served, closing.Customers);
            Assert.Contains($"+${earned:0.00}", Player.Texts());
            GetUp();
            Assert.Equal(default, DayStatistics.Today);
            sizes.Add((Size(Station), GC.GetTotalMemory(forceFullCollection: true)));
        }
        Assert.True(sizes[29].Nodes <= sizes[4].Nodes + 20, $"Things pile up: {sizes[4].Nodes}, later {sizes[29].Nodes}");
        Assert.True(sizes[29].Memory < sizes[4].Memory + 4_000_000, $"Memory grows: {sizes[4].Memory}, later {sizes[29].Memory}");
    }

    [Fact]
    public void ThreeDaysAreRunByHandAndPay()
    {
        var shopkeeper = new Shopkeeper(Player);
        for (var day = 1; day <= 3; day++)
        {
            var money = Balances.moneyManager.money;
            Assert.True(shopkeeper.WorkUntil(() => Day.dayPart == DayNightCycle.DayParts.End && DayNightCycle.AllServiceDone, 600));
            Sleep();
            Assert.True(Balances.moneyManager.money > money);
            GetUp();
        }
        Assert.Equal(4, Day.day);
        Assert.True(Balances.starManager.level > 1);
    }

    [Fact]
    public void PowerCutAtAnyTimeOfTheDayGoesOnWhereItWas()
    {
        void Cut()
        {
            Player.Kill();
            Player.ComeBack();
            Player.WaitForStation().Wait(3.5);
        }

        Player.Wait(4);
        Day.DebugSetHour(15.95f);
        Player.Wait(2);
        Cut();
        Assert.InRange(Day.CurrentGameHour, 15.9f, 17);

        Day.DebugSetHour(21.9f);
        Assert.True(Player.Until(() => Day.dayPart == DayNightCycle.DayParts.End, 5));
        DayStatistics.GainedMoney(7);
        Cut();
        Assert.Equal((1, DayNightCycle.DayParts.End, 7f), (Day.day, Day.dayPart, DayStatistics.Today.Income));

        // Read or not, yesterday's card is never part of today.
        Sleep();
        Cut();
        Assert.Equal((2, DayNightCycle.DayParts.Started, 0f), (Day.day, Day.dayPart, DayStatistics.Today.Income));
        Assert.InRange(Day.CurrentGameHour, 8, 9);

        Day.DebugSetHour(21.9f);
        Assert.True(Player.Until(() => Day.dayPart == DayNightCycle.DayParts.End, 5));
        Sleep();
        var (money, energy) = (Balances.moneyManager.money, Balances.energyManager.energy);
        GetUp();
        Cut();
        Assert.Equal((3, money + 15, energy + 5), (Day.day, Balances.moneyManager.money, Balances.energyManager.energy));
    }

    [Fact]
    public void StarsInTheAirAndALevelsGiftSurviveAPowerCut()
    {
        Balances.starManager.IncreaseExp(6);
        Player.Step();
        Assert.Equal(0, Balances.starManager.exp);
        Player.Wait(1.1); // a star's way; the store is written once a second
        Player.Kill();
        Player.ComeBack();
        Player.WaitForStation();
        Assert.Equal((6, 2), (Balances.starManager.exp, Balances.starManager.level));

        Assert.True(Player.Until(() => Window == "level_up_reward", 2));
        Player.Kill();
        Player.ComeBack();
        Player.WaitForStation();
        Assert.True(Player.Until(() => Window == "level_up_reward", 2));
        var money = Balances.moneyManager.money;
        Player.Tap("Escape");
        Player.Kill();
        Player.ComeBack();
        Player.WaitForStation().Wait(2);
        Assert.Equal(("", money + 20), (Window, Balances.moneyManager.money));
    }

    [Fact]
    public void StarsLandAtOnceWhenTheHudIsPutAway()
    {
        Balances.starManager.IncreaseExp(3);
        Player.Wait(0.6);
        Parts.uiComponents.Node.Active = false;
        Assert.Equal(3, Balances.starManager.exp);
        Parts.uiComponents.Node.Active = true;
        Player.Wait(2);
        Assert.Equal(3, Balances.starManager.exp);
    }

    [Theory]
    [InlineData(150, 1)] // behind him to the right
    [InlineData(-150, -1)]
    [InlineData(70, 1)]
    [InlineData(-70, -1)]
    public void PointerLeadsTheShortWayRound(float turn, int side)
    {
        var player = Parts.playerComponents.player;
        var thing = Station.Add(new Node("Thing").At(player.WorldPosition + Geometry.Turn(player.WorldRotation.Yaw() + turn).Forward() * 12));
        Parts.uiComponents.itemPointer.SetItemTransformForTutorials(thing);
        Player.Wait(0.1);
        var middle = Player.App.Size.X / 2;
        Assert.Equal(1, Parts.uiComponents.itemPointer.Opacity);
        Assert.True((Parts.uiComponents.itemPointer.OnScreen.Centre.X - middle) * side > middle / 2);
    }
}
