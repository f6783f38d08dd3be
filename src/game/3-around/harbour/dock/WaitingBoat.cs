using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A boat at the dock has time: it holds no day, and calls only to a player who has come out to it.</summary>
public sealed class WaitingBoat(MarinaBoat boat) : Waiting
{
    const float Near = 25;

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
