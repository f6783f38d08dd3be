using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A tank in the fuel yard. It adds to the station's fuel capacity as soon as it is placed.</summary>
public sealed class FuelStorage(FuelStorageFuelPlace inlet, Node needle) : SaveableObject
{
    const float NeedleSweep = 220; // degrees from empty to full
    const float NeedleSpeed = 0.5f; // share of the sweep per second

    public readonly FuelStorageFuelPlace inlet = inlet;
    float shown = -1;

    protected override SaveLoad saveLoad => The.Station.fuelStorageSaveLoad;
    public override int IndexInList => 0;

    /// <summary>True if the tank is placed. While the player carries it, it holds no fuel.</summary>
    public bool IsInUse => IsLive && IsSaved;

    public static FuelStorage Make()
    {
        var tank = Props.Make("fuel_tank");
        tank.Name = "Fuel tank";
        var inlet = tank.Part("Inlet");
        inlet.Add(new BoxCollider(new(2.2f, 1.8f, 0.9f)) { Centre = new(0, 0.3f, 0), Trigger = true });
        var worker = inlet.Add(new Node("Worker point") { Position = new(0.25f, -inlet.Position.Y, 0.85f) });
        var storage = tank.Add(new FuelStorage(inlet.Add(new FuelStorageFuelPlace(worker) { Framed = tank }), tank.Part("Needle")));
        Furniture.Fit(storage, Furnitures.FurnitureTypes.FuelStorage, tank);
        return storage;
    }

    protected override void Enabled() => ActiveSet<FuelStorage>.Add(this);
    protected override void Disabled() => ActiveSet<FuelStorage>.Remove(this);

    protected override void Update()
    {
        var fuel = The.Fuel;
        var level = IsInUse ? MathF.Min((float)fuel.currentFuel / fuel.fuelCapacity, 1) : 0;
        if (level == shown)
            return;
        shown = shown < 0 ? level : Geometry.Towards(shown, level, NeedleSpeed * Clock.Delta);
        needle.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, (shown - 0.5f) * NeedleSweep * Geometry.Degrees);
    }
}

/// <summary>Saves the tanks and brings them back.</summary>
public sealed class FuelStorageSaveLoad() : SaveLoad("FuelStorages")
{
    protected override SaveableObject Make(int index) => FuelStorage.Make();
}
