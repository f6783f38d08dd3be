using Tollaven.Engine;

namespace Tollaven;

/// <summary>The attendant of the charging lot, who plugs in every car that waits there.</summary>
public sealed class EvChargingWorker(Spot waitPoint, WorkerRoomRest roomRest, EvChargingStation station)
    : Worker(EvChargingWorker.Data, waitPoint, roomRest)
{
    public static readonly WorkerData Data = new("Worker_EvCharger", "ev_attendant_worker", "EV Attendant", 2, "worker_ev_attendant",
        "Plugs in electric cars", "EvPlug")
    {
        Backdrop = "#DEF5E6",
        Description = "Charges every car at your charging lot.",
        Feature = ("CarWhite", "Plugs in every electric car"),
    };

    protected override double LooksEvery => 1;

    protected override Job? CheckTasks()
    {
        foreach (var bay in station.bays)
        {
            if (bay is { WaitsForPlug: true, charger.plug.isHavePomp: true } && IsUnclaimed(bay))
                return new(bay, PlugIn(bay, bay.Current!, bay.charger.plug));
        }
        return null;
    }

    IEnumerator<Wait> PlugIn(EvChargingBay bay, EvChargingCar visit, EvChargePlug plug)
    {
        Needs(() => bay.WaitsForPlug && plug.isHavePomp);
        yield return MoveTo(bay.pickupPoint, WorkerState.GoingToPump);
        yield return LookAt(plug.Node.WorldPosition, WorkerState.OnPump);
        yield return Hands.ReachFor(plug);

        Needs(() => bay.WaitsForPlug);
        yield return Hands.Take(plug);
        yield return MoveTo(bay.plugInPoint, WorkerState.GoingToCar);
        yield return LookAt(visit.Port.Node.WorldPosition, WorkerState.OnCar);
        plug.PlugInto(visit);
        CountJob();

        Needs(() => plug.IsPluggedIn);
        yield return Wait.For(Hands.Guide(plug));
    }
}
