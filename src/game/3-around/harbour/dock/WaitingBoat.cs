using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A boat that waits for fuel. It doesn't keep the day from ending, and only calls a player who is near the dock.</summary>
public sealed class WaitingBoat(MarinaBoat boat) : Waiting
{
    const float Near = 25; // metres

    static readonly ServiceCall forFuel = new("Drop", 2, IsHorn: true) { Colour = MarinaBoat.Wants.Colour() };

    public override ServiceCall? Call(bool calledBefore) =>
        boat.stage == MarinaBoat.Stage.Waiting && Geometry.FlatDistance(The.Player.Feet, Node.WorldPosition) < Near
            && !MarinaFuelDock.Active!.Attendant.IsOnDuty ? forFuel : null;

    public override Vector3 PinPoint(ServiceCall call) =>
        Nozzle.InPlayersHand == null && MarinaFuelDock.Active!.PumpFor(boat) is { } pump
            ? pump.Nozzle.Node.WorldPosition
            : boat.Filler.WorldPosition + new Vector3(0, 0.14f, 0);

    protected override Box Bulk => new(new(-1.3f, 0, -3), new(1.3f, 1.5f, 3));

    public override void SendHome()
    {
        if (boat.stage != MarinaBoat.Stage.Filling)
            boat.CastOff();
    }
}
