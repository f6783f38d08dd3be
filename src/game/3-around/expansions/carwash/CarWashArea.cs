namespace Tollaven;

/// <summary>The car wash and its washer.</summary>
public sealed class CarWashArea : Area
{
    public override DebugOption[] DebugOptions =>
    [
        new("Expansions", "Call_Muddy_Car") { Run = () => The.Traffic.CallCustomer(Wash.route) },
    ];

    static CarWash Wash => CarWash.Active ?? throw new ArgumentException("The car wash is not owned.");

    public override void Grow() => StaffArea.Hire(WorkerData.Washer.name);
}
