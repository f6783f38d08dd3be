using Tollaven.Engine;

namespace Tollaven;

/// <summary>The tanker's nozzle. It fits all tanks of the station.</summary>
public sealed class TruckPump(Node nozzle, Node fitting, Truck truck) : Nozzle(nozzle, fitting, thickness: 0.075f)
{
    public readonly Truck truck = truck;
    protected override string TooFar => "Too far from the hose.";
    public override bool ConditionForFrame => truck.IsWaitingForFuelService && base.ConditionForFrame;

    protected override void Enabled() => ActiveSet<TruckPump>.Add(this);
    protected override void Disabled() => ActiveSet<TruckPump>.Remove(this);
}
