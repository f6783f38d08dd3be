using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A fuel pump with its nozzles. It serves the car on the road beside it.</summary>
public sealed class Pump(Road road) : Component
{
    const float BayWidth = 2.1f, BayLength = 4.9f;
    const float AimRadius = 1.1f, AimReach = 7; // a look at any part of the pump means the nozzle nearest to it

    WalkMap.Piece? bay;

    public readonly Road road = road;
    public GasPomp[] gasPomps = [];
    /// <summary>Its drivers pay here.</summary>
    public required GasServicePointManager counter { get; init; }
    public PaymentLine paymentLine => counter.line;
    /// <summary>Reaches the nozzles and the car's filler.</summary>
    public required Node workerPoint { get; init; }
    /// <summary>The one that stands here, until it has pulled away.</summary>
    public Car? currentCar;

    public float carSpot => CarManager.ServiceStop(road);

    public static Pump Make(int number, Spot spot, Road road, GasServicePointManager counter, Vector3 stand)
    {
        var pump = Props.Make("pump", Layers.Interactable).At(spot.Place, spot.Yaw);
        pump.Name = $"pump-{number}";
        // The model wears the first pump's number.
        if (number > 1)
            pump.Find("Number")!.Get<MeshView>()!.Mesh = Game.App.Assets.Model($"pump_number_{number}").Root.Mesh!;
        var worker = pump.Add(new Node("Worker point"));
        worker.WorldPosition = stand;
        var made = pump.Add(new Pump(road) { counter = counter, workerPoint = worker });
        made.gasPomps = [made.AddNozzle(FuelType.Red), made.AddNozzle(FuelType.Blue)];
        pump.Find("Screen")!.Add(new PumpDisplay(made));
        return made;
    }

    public GasPomp NozzleFor(FuelType type) => gasPomps[0].type == type ? gasPomps[0] : gasPomps[1];

    GasPomp AddNozzle(FuelType type)
    {
        var (nozzle, holster) = (Nozzle.Hang($"{type} nozzle", Node.Find($"{type} hook")!, type.Colour()), Node.Find($"{type} holster")!);
        holster.Add(new BoxCollider(new(0.62f, 0.9f, 0.4f))
        {
            Centre = holster.ToLocal(nozzle.ToWorld(new(0.16f, -0.15f, 0))),
            Trigger = true,
        });
        holster.Add(new GasPompFuelPlace(this));
        var made = nozzle.Add(new GasPomp(nozzle, Node.Find($"{type} hose")!, type) { hoseReach = 8 });
        nozzle.Add(new AimHelp(made, AimRadius, AimReach));
        return made;
    }

    protected override void Enabled()
    {
        ActiveSet<Pump>.Add(this);
        counter.Node.Active = true; // the first pump of a counter brings it along
        // Nobody plans his way through a place where cars stand.
        var (place, way) = road.curve.At(carSpot);
        bay = Node.WalkMap.AddObstacle(place, new(BayWidth, BayLength), way.Yaw());
    }

    protected override void Disabled()
    {
        ActiveSet<Pump>.Remove(this);
        bay?.Remove();
    }
}
