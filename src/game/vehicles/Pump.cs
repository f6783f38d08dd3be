using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

public enum FuelType { Red, Blue, Green }

/// <summary>A fuel pump with its nozzles. It serves the car on the road beside it.</summary>
public sealed class Pump(Road road) : Component
{
    const float HoseThickness = 0.055f;
    const float BayWidth = 2.1f, BayLength = 4.9f;

    WalkMap.Piece? bay;

    public readonly Road road = road;
    public GasPomp[] gasPomps = [];
    /// <summary>Its drivers pay here.</summary>
    public required GasServicePointManager counter { get; init; }
    public PaymentLine paymentLine => counter.line;
    /// <summary>Reaches the nozzles and the car's filler.</summary>
    public required Node workerPoint { get; init; }
    /// <summary>The one that stands here, or the last one until it drives off.</summary>
    public Car? currentCar;

    public float carSpot => road.stops.Values.First();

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
        pump.FindDeep("Screen")!.Add(new PumpDisplay(made));
        return made;
    }

    protected override void Enabled()
    {
        ActiveSet<Pump>.Add(this);
        counter.Node.Active = true; // the first pump of a counter brings it along
        // Nobody plans his way through a place where cars stand.
        var (place, way) = road.curve.At(carSpot);
        bay = StationGround.Map.AddObstacle(place, new(BayWidth, BayLength), way.Yaw());
    }

    protected override void Disabled()
    {
        ActiveSet<Pump>.Remove(this);
        bay?.Remove();
    }

    GasPomp AddNozzle(FuelType type)
    {
        var nozzle = Node.Find($"{type} nozzle")!;
        var tail = nozzle.Add(new Node("Hose end") { Position = new(-0.1f, -0.3f, 0) });
        var hose = Node.Add(new Node($"{type} rope")).Add(new Rope(Node.Find($"{type} hose")!, tail, HoseThickness, Material.Solid, "#2C3142"));
        nozzle.Add(new BoxCollider(new(0.62f, 0.8f, 0.46f)) { Centre = new(0.18f, -0.12f, 0), Trigger = true });
        return nozzle.Add(new GasPomp(hose, this, type));
    }
}

/// <summary>One of a pump's nozzles.</summary>
public sealed class GasPomp(Rope hose, Pump pump, FuelType type) : Nozzle(hose)
{
    public readonly Pump pump = pump;
    public readonly FuelType type = type;
    protected override float hoseReach => 8;
    protected override string TooFar => "Too far from pump.";
}
