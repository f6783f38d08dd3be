namespace Tollaven.Play;

sealed class StaffFacts : IFacts
{
    public Fact[] All =>
    [
        new("staff", _ => ActiveSet<Worker>.Count(worker => worker.IsOnDuty)),
        Doing("cashier", CashierWorker.Data),
        Doing("stocker", StockerWorker.Data),
        Doing("fueler1", FuelWorker.First),
        Doing("fueler2", FuelWorker.Second),
        new("shifts", _ => string.Join(", ", ActiveSet<Worker>.Snapshot([]).Where(worker => worker.IsOnDuty).Select(worker =>
            $"{worker.workerData.name} {(worker.shift.workForever ? "for good" : (int)worker.shift.GetRemainingWorkingTime())}"))),
    ];

    static Fact Doing(string fact, WorkerData who) => new(fact, _ => $"{Worker.Named(who.name)!.state}");
}
