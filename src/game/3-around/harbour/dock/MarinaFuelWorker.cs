using Tollaven.Engine;

namespace Tollaven;

/// <summary>The dock attendant, who puts a nozzle into each waiting boat in the order of the line.</summary>
public sealed class MarinaFuelWorker(Spot waitPoint, WorkerRoomRest roomRest, MarinaFuelDock dock)
    : Worker(MarinaFuelWorker.Data, waitPoint, roomRest)
{
    public static readonly WorkerData Data = new("Worker_DockAttendant", "dock_attendant_worker", "Dock Attendant", 2,
        "worker_dock_attendant", "Fills boats at the dock", "Boat")
    {
        Backdrop = "#D4E8F6",
        Description = "Fills every boat at your fuel dock.",
        Feature = ("Drop", "Fills every boat's tank"),
    };

    const float BoatSideZ = 59.7f;
    const float Aside = 0.25f; // metres left of the filler, because the nozzle is in the attendant's right hand

    protected override double LooksEvery => 1;

    protected override Job? CheckTasks()
    {
        foreach (var boat in dock.line)
        {
            if (StillWanted(boat) && dock.PumpFor(boat) is { } pump && IsUnclaimed(boat))
                return new(boat, FillBoat(boat, pump));
        }
        return null;
    }

    bool StillWanted(MarinaBoat boat) => boat.stage == MarinaBoat.Stage.Waiting && boat != dock.PlayersBoat;

    IEnumerator<Wait> FillBoat(MarinaBoat boat, DockPump pump)
    {
        var nozzle = pump.Nozzle;
        Needs(() => StillWanted(boat) && nozzle.isHavePomp);
        yield return MoveTo(pump.PickupPoint, WorkerState.GoingToPump);
        yield return LookAt(nozzle.Node.WorldPosition, WorkerState.OnPump);
        yield return Hands.ReachFor(nozzle);

        Needs(() => StillWanted(boat));
        yield return Hands.Take(nozzle);
        yield return MoveTo(new(boat.Filler.WorldPosition.X - Aside, Node.WorldPosition.Y, BoatSideZ), WorkerState.GoingToCar);
        yield return LookAt(boat.Filler.WorldPosition, WorkerState.OnCar);
        Needs(null);
        if (!boat.FillFromWorker(nozzle))
            yield break;
        CountJob();
        yield return Wait.For(Hands.Guide(nozzle));
    }
}
