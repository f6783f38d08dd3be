using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Serves one fuel counter and its pumps. Drivers who want to pay come first, then cars that need fuel. If there is nothing to do, the
/// worker helps at the other counter, unless its own attendant is there. As long as their own counter has no pumps, they always help.
/// </summary>
public sealed class FuelWorker(
    WorkerData data, Spot waitPoint, WorkerRoomRest roomRest, GasServicePointManager counter, GasServicePointManager neighbour)
    : CounterWorker(data, waitPoint, roomRest, counter)
{
    public static readonly WorkerData First = new("Worker_Fueler", "fuel_worker_1", "Fueler 1", 4, "worker_fueler_1",
        "Refuels vehicles", "Fuel")
    {
        StoreTitle = "FUEL ATTENDANT 1",
        Backdrop = "#FFE3CC",
        Joins = static station => new FuelWorker(First!, station.Plan.Spot("fueler-1-wait"),
            WorkerRoomRest.Bed(station.Plan, "fueler"), station.Parts.gasServicePointFirst, station.Parts.gasServicePointSecond),
    };

    public static readonly WorkerData Second = new("Worker_Fueler_1", "fuel_worker_2", "Fueler 2", 4, "worker_fueler_2",
        "Refuels vehicles", "Fuel")
    {
        StoreTitle = "FUEL ATTENDANT 2",
        Backdrop = "#DEF5E6",
        Joins = static station => new FuelWorker(Second!, station.Plan.Spot("fueler-2-wait"),
            WorkerRoomRest.Bed(station.Plan, "fueler-1"), station.Parts.gasServicePointSecond, station.Parts.gasServicePointFirst),
    };

    const double PaymentTime = 2;
    const double LooksUpEvery = 0.5;

    readonly List<Pump> pumps = [];

    protected override double LooksEvery => 4;

    protected override Job? CheckTasks() =>
        JobAt(Counter) ?? (neighbour.IsStaffed && Counter.Node.IsActive ? null : JobAt(neighbour));

    Job? JobAt(CheckoutCounter counter)
    {
        if (counter.IsEmpty && counter.line.customers.Exists(static driver => driver.AwaitsService) && IsUnclaimed(counter))
            return new(counter, Serve(counter, WorkerState.GoingToPaymentLine, WorkerState.OnPaymentLine, PaymentTime));
        foreach (var pump in ActiveSet<Pump>.Snapshot(pumps))
        {
            if (pump.counter == counter && pump.currentCar is { } car && WantsNozzle(car) && The.Fuel.IsHaveFuel
                && pump.NozzleFor(car.fuelPlace!.type) is { isHavePomp: true } nozzle && IsUnclaimed(car))
                return new(car, Fill(car, pump, nozzle));
        }
        return null;
    }

    static bool WantsNozzle(Car car) => car is { IsLive: true, WantsFuel: true, fuelPlace.gasPomp: null };

    IEnumerator<Wait> Fill(Car car, Pump pump, GasPomp nozzle)
    {
        Needs(() => WantsNozzle(car) && nozzle.isHavePomp);
        yield return MoveTo(pump.workerPoint.WorldPosition, WorkerState.GoingToPump);
        yield return LookAt(nozzle.Node.WorldPosition, WorkerState.OnPump);
        yield return Hands.ReachFor(nozzle);

        Needs(() => WantsNozzle(car));
        yield return Hands.Take(nozzle);
        var filler = car.fuelPlace!;
        yield return MoveTo(filler.WorkerPoint, WorkerState.GoingToCar);
        yield return LookAt(filler.Node.WorldPosition, WorkerState.OnCar);
        filler.FillFromWorker(nozzle);
        CountJob();

        // The nozzle fills the car and returns automatically. The worker keeps a hand on it until there is something else to do.
        Needs(() => nozzle.IsPluggedIn);
        yield return Wait.For(Hands.Guide(nozzle));
        while (shift.IsRunning && The.Fuel.IsHaveFuel && CheckTasks() == null)
            yield return Wait.Seconds(LooksUpEvery);
    }
}
