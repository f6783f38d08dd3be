namespace Tollaven;

/// <summary>Runs the register whenever the player does not, and steps aside when he does.</summary>
public sealed class CashierWorker(WorkerData data, Spot waitPoint, WorkerRoomRest roomRest, ServicePointManager register)
    : CounterWorker(data, waitPoint, roomRest, register)
{
    const double PaymentTime = 1.6;

    protected override double LooksEvery => 0.25;

    protected override (Spot, WorkerState, WorkerState) Post =>
        Counter.IsPlayerUsing ? base.Post : (Counter.StaffPoint, WorkerState.GoingToCashierPoint, WorkerState.OnCashierPoint);

    protected override Job? CheckTasks() =>
        The.Day.dayPart != DayNightCycle.DayParts.NotStarted && HasCustomer(Counter) && Counter.IsEmpty && IsUnclaimed(Counter)
            ? new(Counter, Serve(Counter, WorkerState.GoingToCashierPoint, WorkerState.CashierAcception, PaymentTime))
            : null;
}
