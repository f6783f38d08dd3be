namespace Tollaven;

/// <summary>The workers that the player can hire, their room, and their page on the tablet.</summary>
public sealed class StaffArea : Area, IOnTablet
{
    /// <summary>The station's own workers, in the order of their cards.</summary>
    public static readonly WorkerData[] Team = [CashierWorker.Data, StockerWorker.Data, FuelWorker.First, FuelWorker.Second];

    public override KeyBinding[] Keys =>
    [
        new("hire for a shift", "1") { In = "hire window" },
        new("hire for good", "2") { In = "hire window" },
    ];

    public override DebugOption[] DebugOptions =>
    [
        new("Staff", "Hire_Station_Team") { Run = Grow },
        new("Staff", "hire") { Value = () => "", Set = Hire },
    ];

    public TabletEntry[] TabletEntries => [new("Staff", "Staff", 10) { IsLink = true, Page = () => new TabletStaffServices() }];

    public override void Grow() => Array.ForEach(Team, worker => Hire(worker.name));

    /// <summary>Hires a worker for good, without any payment.</summary>
    public static void Hire(string name) =>
        (Worker.Named(name) ?? throw new ArgumentException($"Nobody here is called \"{name}\".")).WorkerIAPBought(countHire: false);
}
