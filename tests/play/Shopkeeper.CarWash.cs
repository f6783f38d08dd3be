namespace Tollaven.Play;

public sealed partial class Shopkeeper
{
    /// <summary>One step of a wash: the gun that the car needs, until it needs the other or none.</summary>
    bool WashCar()
    {
        if (CarWash.Active is not { washer.IsOnDuty: false, GunNeeded: { } gun } wash || gun is { InUse: true, IsCarried: false })
            return false;
        PutDown();
        WalkTo(gun.pickupPoint, 0.4f);
        if (!gun.IsCarried)
            UseThing(gun.Node);
        visitor.Aim(wash.CarCenter with { Y = 1 });
        visitor.Press("E");
        visitor.Until(() => !wash.Wants(gun), 6);
        visitor.LetGo("E");
        visitor.Tap("X");
        return true;
    }
}
