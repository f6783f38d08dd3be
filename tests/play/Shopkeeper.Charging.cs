namespace Tollaven.Play;

public sealed partial class Shopkeeper
{
    /// <summary>False when no car waits for the plug, or the attendant sees to it.</summary>
    public bool ChargeCar()
    {
        if (EvChargingStation.Active is not { attendant.IsOnDuty: false } lot ||
            Array.Find(lot.bays, bay => bay.WaitsForPlug) is not { Current: { } visit } bay)
            return false;
        PutDown();
        WalkTo(bay.pickupPoint, 0.3f);
        UseThing(bay.charger.plug.Node);
        visitor.Wait(0.5);
        WalkTo(bay.plugInPoint, 0.3f);
        UseThing(visit.Port.Node);
        visitor.Wait(0.5);
        return true;
    }
}
