namespace Tollaven;

/// <summary>The boats on the strait, and the dock that sells them fuel.</summary>
public sealed class StraitArea : Area
{
    public override DebugOption[] DebugOptions => [new("Fuel", "Call_Boat") { Run = () => MarinaFuelDock.Instance?.CallCustomer() }];

    public override void Grow() => StaffArea.Hire(WorkerData.DockAttendant.name);
}
