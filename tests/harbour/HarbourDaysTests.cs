using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class HarbourDaysTests : BoatMarketTest
{
    const double Frame = 0.05, LongestVisit = 420;

    readonly Dictionary<StraitBoat, double> cameAt = [];

    static MarinaFuelDock Dock => MarinaFuelDock.Active!;

    [Fact]
    public void InTenDaysNoBoatGetsStuckAndNoCentIsLost()
    {
        StationExpansions.Grant(StraitArea.Id);
        Team.ForEach(worker => worker.WorkerIAPBought(countHire: false));
        var (worth, cash, level) = (Worth, Money.Cents(The.Cash.currencyAmount), The.Stars.level);
        var (dryShelves, dryTanks) = (0, 0);
        for (var day = 1; day <= 10; day++)
        {
            // Orders too little on purpose, so that shelves and tanks are empty some of the time.
            var (worthBefore, cashBefore) = (Worth, Money.Cents(The.Cash.currencyAmount));
            if (day % 3 == 1)
                Array.ForEach(["Sunscreen", "Ice Bag"], item => OrderAtHarbour(item));
            if (day % 2 == 0 && Fuel.truck.IsTruckAvailableForOrder())
                Order("Fuel 100 L");
            (worth, cash) = (worth + Worth - worthBefore, cash + Money.Cents(The.Cash.currencyAmount) - cashBefore);

            for (var seconds = 0.0; !The.Day.JobsDone; seconds += Frame)
            {
                Assert.True(seconds < 400, $"Day {day} does not end: {string.Join(", ", Team.Select(worker => worker.state))}");
                Player.App.Step(Frame);
                if (Window == "level_up_reward")
                    Player.Tap("Escape");
            }
            Until(() => false, 4);
            (dryShelves, dryTanks) = (dryShelves + (Stock == 0 ? 1 : 0), dryTanks + (Fuel.IsHaveFuel ? 0 : 1));
            var gifts = Enumerable.Range(level + 1, The.Stars.level - level).Sum(each => Money.Cents(StarLevels.To(each).money));
            Assert.Equal(worth - Worth, Money.Cents(The.Cash.currencyAmount) - cash - gifts);
            WatchBoats();
            Player.SleepOneNight();
            cash += Money.Cents(NewDayEnergyUI.money);
        }
        Assert.True(Market.Sales >= 15 && Dock.Fills >= 5, $"{Market.Sales} sales, {Dock.Fills} fills");
        Assert.True(dryShelves > 0 && dryTanks > 0, $"Shelves were dry on {dryShelves} days, tanks on {dryTanks}");
    }

    void WatchBoats()
    {
        foreach (var boat in Market.Node.InChildren<StraitBoat>().Concat(Dock.line.Select(each => each.boat)))
        {
            cameAt.TryAdd(boat, StationSimulationTime.Now);
            Assert.True(StationSimulationTime.Now - cameAt[boat] < LongestVisit, $"A boat is stuck at {boat.Node.WorldPosition}.");
        }
    }
}
