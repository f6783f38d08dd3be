using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A pump of the fuel dock. Its hose reaches both berths.</summary>
public sealed class DockPump : FuelDispenser
{
    const float NozzleReach = 11;

    /// <summary>The last boat that this pump's nozzle was put into. The pump's display shows its litres.</summary>
    public MarinaBoat? boat;

    public GasPomp Nozzle => gasPomps[0];
    /// <summary>Where an attendant stands to take the nozzle.</summary>
    public Vector3 PickupPoint => Node.ToWorld(new(0.12f, 0, 1.2f));
    public override FuelReading? Reading => boat.Alive() is { stage: MarinaBoat.Stage.Filling } served ? served.Reading : null;

    public static DockPump Make(int number, Spot spot)
    {
        var pump = Props.Make("dock/dock_pump", Layers.Interactable).At(spot.Place, spot.Yaw);
        pump.Name = $"dock-pump-{number}";
        var made = pump.Add(new DockPump());
        made.Fit(number, NozzleReach, MarinaBoat.Wants);
        return made;
    }
}
