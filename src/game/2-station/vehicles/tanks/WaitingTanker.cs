using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Calls for somebody to take the tanker's hose, and then points to the nearest tank. The tanker doesn't keep the day from ending, because
/// it can stay overnight.
/// </summary>
public sealed class WaitingTanker(Truck truck) : Waiting
{
    static readonly ServiceCall
        forHose = new("Truck", 3.5f, IsHorn: true, IsPatient: false),
        forTank = new("TankFill", 0.6f, IsHorn: true);

    readonly List<FuelStorageFuelPlace> inlets = [];

    public override ServiceCall? Call(bool calledBefore) =>
        truck.IsWaitingForFuelService ? forHose : truck.hose.IsCarried ? forTank : null;

    public override Vector3 PinPoint(ServiceCall call) =>
        call == forTank && ActiveSet<FuelStorageFuelPlace>.Snapshot(inlets).MinBy(DistanceToPlayer) is { } nearest
            ? nearest.Node.WorldPosition + Vector3.UnitY * call.Lift
            : base.PinPoint(call);

    static float DistanceToPlayer(FuelStorageFuelPlace inlet) => Geometry.FlatDistance(inlet.Node.WorldPosition, The.Player.Feet);
}
