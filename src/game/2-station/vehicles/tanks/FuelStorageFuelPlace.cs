using Tollaven.Engine;

namespace Tollaven;

/// <summary>The inlet of a tank, where the tanker's hose is plugged in.</summary>
public sealed class FuelStorageFuelPlace(Node workerPoint) : InteractableObject
{
    public readonly Node workerPoint = workerPoint;

    public override bool ConditionForFrame => Nozzle.InPlayersHand is TruckPump;
    public override string ActionSprite => "TankFill";

    protected override void Enabled() => ActiveSet<FuelStorageFuelPlace>.Add(this);

    protected override void Disabled()
    {
        ActiveSet<FuelStorageFuelPlace>.Remove(this);
        if (!Scene.IsClosing)
            Node.InChildren<TruckPump>().FirstOrDefault()?.PutBackPomp();
    }

    public override void Interact()
    {
        base.Interact();
        FillFromWorker((TruckPump)Nozzle.InPlayersHand!);
    }

    public void FillFromWorker(TruckPump hose)
    {
        hose.PlugInto(Node);
        hose.truck.Unload();
    }
}
