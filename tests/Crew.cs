using Tollaven.Engine;

namespace Tollaven.Tests;

/// <summary>Does the staff's work all over the station at once, for tests that don't need anybody to walk.</summary>
static class Crew
{
    /// <summary>Puts the right nozzle into every car that waits for one.</summary>
    public static void FillCars()
    {
        foreach (var pump in ActiveSet<Pump>.Snapshot([]))
        {
            if (pump.currentCar.Alive()?.fuelPlace is { } filler)
                filler.FillFromWorker(pump.gasPomps.First(nozzle => nozzle.type == filler.type));
        }
    }

    /// <summary>Takes the next step at the counter of each pump.</summary>
    public static void ServeDrivers()
    {
        foreach (var pump in ActiveSet<Pump>.Snapshot([]))
        {
            pump.counter.TryStaff(The.Day);
            pump.counter.ServeNext();
        }
    }

    public static void PlugInCars()
    {
        foreach (var bay in EvChargingStation.Active!.bays.Where(bay => bay.WaitsForPlug))
            bay.charger.plug.PlugInto(bay.Current!);
    }

    public static void UnloadTanker()
    {
        if (The.Fuel.truck.IsWaitingForFuelService)
            ActiveSet<FuelStorageFuelPlace>.First()!.FillFromWorker(ActiveSet<TruckPump>.First()!);
    }
}
