using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The barrier across a street where the player can't go further. It opens for vehicles.</summary>
public sealed class TownGate(TrafficRules traffic, Node boom, Node other) : Component
{
    const float OpensWithin = 20; // metres
    const float Raised = 84, Speed = 90; // degrees, and degrees per second

    float angle;

    public static Node Make(Spot spot, TrafficRules traffic)
    {
        var gate = Props.Make("town_gate").At(spot.Place, spot.Yaw);
        gate.Add(new TownGate(traffic, gate.Part("Boom"), gate.Part("Other boom")));
        return gate;
    }

    protected override void Update()
    {
        var wanted = 0f;
        for (var i = 0; i < traffic.Vehicles.Count; i++)
        {
            if (Geometry.FlatDistance(traffic.Vehicles[i].Node.WorldPosition, Node.WorldPosition) < OpensWithin)
                wanted = Raised;
        }
        if (angle == wanted)
            return;
        angle = Geometry.Towards(angle, wanted, Speed * Clock.Delta);
        boom.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle * Geometry.Degrees);
        other.Rotation = Geometry.Turn(180) * boom.Rotation;
    }
}
