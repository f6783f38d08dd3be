using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A tank in the fuel yard. It adds to what the station can hold from the moment it is put down.</summary>
public sealed class FuelStorage : SaveableObject
{
    public static FuelStorageSaveLoad Keeper { get; private set; } = null!;

    protected override SaveLoad saveLoad => Keeper;
    public override int IndexInList => 0;

    /// <summary>It stands and is connected. One that is carried about holds nothing.</summary>
    public bool IsInUse => Keeper.IsSavedBefore(id);

    public static FuelStorage Make()
    {
        var tank = Props.Make("fuel_tank");
        tank.Name = "Fuel tank";
        var storage = tank.Add(new FuelStorage());
        var inlet = tank.Find("Inlet")!;
        inlet.Add(new BoxCollider(new(0.9f, 1.2f, 0.7f)) { Centre = new(0, 0.2f, 0.1f), Trigger = true });
        var worker = inlet.Add(new Node("Worker point") { Position = new(0.7f, -inlet.Position.Y, 0.6f) });
        inlet.Add(new FuelStorageFuelPlace(worker));
        return storage;
    }

    protected override void Enabled() => ActiveSet<FuelStorage>.Add(this);
    protected override void Disabled() => ActiveSet<FuelStorage>.Remove(this);

    /// <summary>Remembers the tanks.</summary>
    public sealed class FuelStorageSaveLoad : SaveLoad
    {
        public FuelStorageSaveLoad() : base("FuelStorages") => Keeper = this;
        protected override SaveableObject Make(int index) => FuelStorage.Make();
    }
}

/// <summary>Where the tanker's hose is connected.</summary>
public sealed class FuelStorageFuelPlace(Node workerPoint) : InteractableObject
{
    public readonly Node workerPoint = workerPoint;

    static TruckPump? HeldHose => SimulationSceneComponents.Instance!.playerComponents.playerScript.gasPomp?.Get<TruckPump>();

    public override bool ConditionForFrame => HeldHose != null;
    public override string ActionSprite => "TankFill";

    protected override void Enabled() => ActiveSet<FuelStorageFuelPlace>.Add(this);
    protected override void Disabled() => ActiveSet<FuelStorageFuelPlace>.Remove(this);

    public override void Interact()
    {
        base.Interact();
        CloseFrame();
        FillFromWorker(HeldHose!);
    }

    public void FillFromWorker(TruckPump hose)
    {
        hose.PlugInto(Node);
        hose.truck.Unload();
    }
}

/// <summary>The row of places for tanks in the fuel yard.</summary>
public static class FuelTankSpots
{
    static readonly float[] Along = [-6.15f, -3.15f, -0.15f, 2.85f];
    const float Depth = -0.2106f;

    public static int Count => Along.Length;
    public static Vector3 Position(Node yard, int spot) => yard.ToWorld(new(Along[spot], 0, Depth));
}
