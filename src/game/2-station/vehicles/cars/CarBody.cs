using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Tilts a vehicle's body on its springs when it brakes, accelerates or turns.</summary>
public sealed class CarBody(PathFollower follower, Node shadow) : Component
{
    const float Softness = 0.5f; // degrees per m/s²
    const float MostLean = 1.4f;
    const float Stiffness = 70, Damping = 7;
    const float LongestStep = 0.03f;

    float pace, heading;
    Vector2 lean, swing; // degrees and degrees per second, forwards and to the side

    protected override void LateUpdate()
    {
        if (Clock.Delta <= 0)
            return;
        var yaw = Node.Rotation.Yaw();
        var push = new Vector2(pace - follower.Pace, Geometry.AngleTo(heading, yaw) * Geometry.Degrees * pace) / Clock.Delta;
        (pace, heading) = (follower.Pace, yaw);

        var time = MathF.Min(Clock.Delta, LongestStep);
        swing += ((Vector2.Clamp(push * Softness, new(-MostLean), new(MostLean)) - lean) * Stiffness - swing * Damping) * time;
        lean += swing * time;
        if (lean.Length() + swing.Length() < 0.01f)
            return;
        var tilt = Geometry.Turn(0, lean.X, lean.Y);
        (Node.Rotation, shadow.Rotation) = (Geometry.Turn(yaw) * tilt, Quaternion.Inverse(tilt));
    }
}
