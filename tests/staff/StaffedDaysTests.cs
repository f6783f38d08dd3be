using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class StaffedDaysTests : StaffTest
{
    const double Frame = 0.05, Slack = 1;

    readonly Dictionary<Worker, (double Idle, double InStep, WorkerState Step)> watched = [];
    int ordered;

    [Fact]
    public void StaffRunTheStationForTenDaysWhileThePlayerOnlyOrders()
    {
        AddCash(500);
        VehiclesArea.OpenPumps();
        new StaffArea().Grow();
        var (worth, earned) = (Worth, 0L);
        for (var day = 1; day <= 10; day++)
        {
            for (var seconds = 0.0; !The.Day.JobsDone; seconds += Frame)
            {
                Assert.True(seconds < 330, $"Day {day} does not end: {string.Join(", ", Team.Select(worker => worker.state))}");
                Player.App.Step(Frame);
                if (Window == "level_up_reward")
                    Player.Tap("Escape");
                Restock();
                Team.ForEach(Watch);
            }
            // The last sale may open the window of a new level.
            Until(() => false, 4);
            Assert.True(DayStatistics.Today.Customers >= 10);
            earned += Money.Cents(DayStatistics.Today.Income);
            var gifts = Enumerable.Range(2, The.Stars.level - 1).Sum(level => Money.Cents(StarLevels.To(level).money));
            Assert.Equal(worth + ordered - Worth, earned - gifts);
            Player.SleepOneNight();
            Assert.Equal(day + 1, The.Day.day);
        }
    }

    void Restock()
    {
        var wanted = Fuel.currentFuel < 50 && Fuel.truck.IsTruckAvailableForOrder() ? "Fuel 100 L"
            : Holdings.Now.Goods - Holdings.StandingFurniture < 16 ? (The.Day.day % 2 == 0 ? "Chips" : "Cola") : null;
        if (wanted == null)
            return;
        var before = Worth;
        Order(wanted);
        ordered += Worth - before;
    }

    void Watch(Worker worker)
    {
        var (idle, inStep, step) = watched.GetValueOrDefault(worker);
        var hasNoJob = worker.state is WorkerState.OnWaitPoint or WorkerState.GoingToWaitPoint or WorkerState.OnCashierPoint;
        idle = hasNoJob && HasWork(worker) ? idle + Frame : 0;
        inStep = worker.state == step && !hasNoJob && step != WorkerState.OnPaymentLine ? inStep + Frame : 0;
        watched[worker] = (idle, inStep, worker.state);
        Assert.False(idle > Slack + (worker is FuelWorker ? 4 : 0.5), $"{worker.Node.Name} has work but does nothing.");
        Assert.False(inStep > 30, $"{worker.Node.Name} is stuck in {step} at {worker.Node.WorldPosition}.");
    }

    static bool HasWork(Worker worker) => worker switch
    {
        CashierWorker => The.Station.servicePoint is { currentAI: not null, PaymentAccepted: false },
        StockerWorker => Fuel.truck.IsWaitingForFuelService
            || Boxes.Exists(box => box.IsResting && Cabinets.Exists(cabinet => cabinet.IsProductPlaceable(box.data.itemType))),
        _ => ActiveSet<Pump>.First(pump => pump.counter.attendant == worker
            && (pump.counter is { currentAI: not null, PaymentAccepted: false }
                || pump.currentCar is { WantsFuel: true, fuelPlace.gasPomp: null } && Fuel.IsHaveFuel)) != null,
    };
}
