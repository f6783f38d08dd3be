namespace Tollaven.Play;

sealed class StaffFacts : IFacts
{
    public Fact[] All =>
    [
        new("staff", _ => ActiveSet<Worker>.Count(worker => worker.IsOnDuty)),
        Doing("cashier", WorkerData.Cashier),
        Doing("stocker", WorkerData.Stocker),
        Doing("fueler1", WorkerData.Fueler1),
        Doing("fueler2", WorkerData.Fueler2),
        new("shifts", _ => string.Join(", ", ActiveSet<Worker>.Snapshot([]).Where(worker => worker.IsOnDuty).Select(worker =>
            $"{worker.workerData.name} {(worker.shift.workForever ? "for good" : (int)worker.shift.GetRemainingWorkingTime())}"))),
    ];

    static Fact Doing(string fact, WorkerData who) => new(fact, _ => $"{Worker.Named(who.name)!.state}");
}
