using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A pump on the forecourt. It serves the cars that stop on its road.</summary>
public sealed class Pump(Road road) : FuelDispenser
{
    const float HoseReach = 8;

    WalkMap.Piece? bay;

    public readonly Road road = road;
    /// <summary>The counter where this pump's drivers pay.</summary>
    public required GasServicePointManager counter { get; init; }
    public PaymentLine paymentLine => counter.line;
    /// <summary>Where an attendant stands to reach the nozzles and the car's filler.</summary>
    public required Node workerPoint { get; init; }
    /// <summary>The car at this pump, until it has pulled away.</summary>
    public Car? currentCar;

    public float carSpot => CarManager.ServiceStop(road);
    public override FuelReading? Reading =>
        currentCar is { } car ? new(car.fuelPlace!.type, car.currentFuelAmount, car.needFuelAmount, car.unitPrice, car.Bill) : null;

    public static Pump Make(int number, Spot spot, Road road, GasServicePointManager counter, Vector3 stand)
    {
        var pump = Props.Make("pump", Layers.Interactable).At(spot.Place, spot.Yaw);
        pump.Name = $"pump-{number}";
        var worker = pump.Add(new Node("Worker point"));
        worker.WorldPosition = stand;
        var made = pump.Add(new Pump(road) { counter = counter, workerPoint = worker });
        made.Fit(number, HoseReach, FuelType.Red, FuelType.Blue);
        return made;
    }

    protected override void Enabled()
    {
        ActiveSet<Pump>.Add(this);
        counter.Node.Active = true; // a counter appears together with its first pump
        bay = road.KeepPeopleOff(carSpot);
    }

    protected override void Disabled()
    {
        ActiveSet<Pump>.Remove(this);
        bay?.Remove();
    }
}
