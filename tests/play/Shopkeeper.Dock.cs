namespace Tollaven.Play;

public sealed partial class Shopkeeper
{
    /// <summary>The way out to the dock is long, so he leaves it to an attendant, and keeps his last litres for the cars.</summary>
    bool FillBoat()
    {
        if (MarinaFuelDock.Instance is not { Attendant.IsOnDuty: false } dock || FuelManager.Instance!.currentFuel < LittleFuel
            || dock.line.Find(each => each.stage == MarinaBoat.Stage.Waiting) is not { } boat || dock.PumpFor(boat) is not { } pump)
            return false;
        PutDown();
        WalkTo(pump.PickupPoint + System.Numerics.Vector3.UnitX, 0.3f);
        UseThing(pump.Nozzle.Node);
        visitor.Wait(0.5);
        UseThing(boat.Filler.Parent!);
        visitor.Wait(0.5);
        return true;
    }
}
