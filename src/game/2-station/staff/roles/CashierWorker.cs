namespace Tollaven;

/// <summary>Runs the register, and steps aside while the player does.</summary>
public sealed class CashierWorker(WorkerData data, Spot waitPoint, WorkerRoomRest roomRest, ServicePointManager register)
    : CounterWorker(data, waitPoint, roomRest, register)
{
    public static readonly WorkerData Data = new("Worker_Cashier", "cashier_worker_1", "Cashier", 4, "worker_cashier",
        "Serves customers", "Register")
    {
        Backdrop = "#D6ECFF",
        Joins = static station => new CashierWorker(Data!, station.Plan.Spot("cashier-wait"), WorkerRoomRest.Bed(station.Plan, "cashier"),
            station.Parts.servicePoint),
    };

    const double PaymentTime = 1.6;

    protected override double LooksEvery => 0.25;

    protected override (Spot, WorkerState, WorkerState) Post =>
        Counter.IsPlayerUsing ? base.Post : (Counter.StaffPoint, WorkerState.GoingToCashierPoint, WorkerState.OnCashierPoint);

    protected override Job? CheckTasks() =>
        The.Day.dayPart != DayNightCycle.DayParts.NotStarted && HasCustomer(Counter) && Counter.IsEmpty && IsUnclaimed(Counter)
            ? new(Counter, Serve(Counter, WorkerState.GoingToCashierPoint, WorkerState.CashierAcception, PaymentTime))
            : null;
}
