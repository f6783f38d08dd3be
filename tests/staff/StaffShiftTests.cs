using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using static Tollaven.WorkerState;

namespace Tollaven.Tests;

/// <summary>Ends a shift during every step of every job.</summary>
public sealed class StaffShiftTests : StaffTest
{
    public static TheoryData<WorkerState> Steps =>
    [
        CashierAcception, GoingToBoxPoint, OnBoxPoint, GoingToShelf, OnShelf, GoingToTruck, OnTruck, GoingToFuelStorage, OnFuelStorage,
        GoingToPump, OnPump, GoingToCar, OnCar, GoingToPaymentLine, OnPaymentLine,
    ];

    /// <summary>Gives work to the worker whose job includes this step, and waits until they get there.</summary>
    Worker CatchIn(WorkerState step)
    {
        var worker = step == CashierAcception ? Cashier : step >= GoingToPump ? Fueler : Stocker;
        if (worker == Cashier)
            MarketArea.FillShelves();
        if (step is >= GoingToTruck and <= OnFuelStorage)
        {
            Order("Fuel 25 L");
            Fuel.truck.SetToStationFast();
        }
        worker.BeginShift("free");
        Await(worker, step);
        Player.Wait(0.05);
        return worker;
    }

    [Theory]
    [MemberData(nameof(Steps))]
    public void WorkerFinishesTheLastJobAfterTheShiftEnds(WorkerState step)
    {
        var worker = CatchIn(step);
        var before = Holdings.Now;
        var car = ActiveSet<Pump>.First()!.currentCar;
        worker.shift.Timer(WorkerData.ShiftSeconds);
        Await(worker, GoingToStart, 60);
        Assert.True(worker.Hands.IsEmpty);
        Assert.All(Station.InChildren<CheckoutCounter>(), counter => Assert.True(counter.IsEmpty));

        Assert.True(step switch
        {
            CashierAcception or GoingToPaymentLine or OnPaymentLine => Holdings.Now.Cents > before.Cents,
            <= OnShelf => Boxes.Count == 0 && Holdings.Now.Goods == before.Goods,
            <= OnFuelStorage => Fuel.truck.IsUnloading,
            _ => car!.fuelPlace!.gasPomp != null,
        });
        Await(worker, OnStart, 60);
        Assert.True(Until(() => !worker.roomRest.IsUp, 3));
    }

    [Fact]
    public void ShiftsPauseWhileThePlayerReadsTheDaysResults()
    {
        Cashier.BeginShift("free");
        The.Day.DebugSetHour(22);
        Assert.True(Until(() => The.Day.JobsDone, 150));
        Player.Tap("N");
        Assert.True(Player.Until(() => Window == "level_results", 3));
        var left = Cashier.shift.GetRemainingWorkingTime();
        Player.Wait(30);
        Assert.Equal(left, Cashier.shift.GetRemainingWorkingTime());
    }
}
