using Tollaven.Engine;

namespace Tollaven;

/// <summary>The charging socket of an electric car, with its flap. Only the plug of the car's own bay fits.</summary>
public sealed class EvChargePort(EvChargingCar visit, Node socket, Node flap) : InteractableObject
{
    const float FlapAngle = -165;
    const double FlapTime = 0.4;

    /// <summary>The node that the plug is attached to. Its forward direction points away from the car.</summary>
    public Node Socket => socket;

    public override bool ConditionForFrame => visit.phase == EvChargingCar.Phase.Waiting && visit.Bay.charger.plug.IsCarried;
    public override string ActionSprite => "EvPlug";

    public static EvChargePort Make(EvChargingCar visit)
    {
        var car = visit.Car.Node;
        var (socket, flap) = (car.Part("Charge port"), car.Part("Filler cap"));
        var place = car.Add(new Node("Port") { Position = socket.Position });
        flap.PickUpTo(place);
        car.Part("Filler neck").PickUpTo(place);
        place.Add(new BoxCollider(new(0.9f, 1.4f, 1.1f)) { Centre = new(0, 0.15f, 0), Trigger = true });
        return place.Add(new EvChargePort(visit, socket, flap));
    }

    public void Open() => flap.TurnTo(Geometry.Turn(FlapAngle), FlapTime);
    public void Close() => flap.TurnTo(Geometry.Turn(0), FlapTime);

    public override void Interact()
    {
        base.Interact();
        visit.Bay.charger.plug.PlugInto(visit);
    }
}
