using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows what the driver's feet do: the body nods on its springs, and the brake lights shine.</summary>
public sealed class CarBody(PathFollower follower, Node shadow, MeshView brakeLights) : Component
{
    const float Nod = 0.4f; // degrees for each m/s² of braking
    const float MostNod = 1;
    const float Stiffness = 70, Damping = 7;
    const float Brakes = 0.4f; // m/s²; less is only a foot off the pedal

    static readonly Material[] shining = [Material.Glow], dull = [Material.Solid];

    float pace, lean, swing;

    protected override void LateUpdate()
    {
        if (Clock.Delta <= 0)
            return;
        var braking = (pace - follower.Pace) / Clock.Delta;
        pace = follower.Pace;
        brakeLights.Materials = braking > Brakes || pace == 0 && follower.IsDriving ? shining : dull;

        swing += ((Math.Clamp(braking * Nod, -MostNod, MostNod) - lean) * Stiffness - swing * Damping) * MathF.Min(Clock.Delta, 0.03f);
        lean += swing * MathF.Min(Clock.Delta, 0.03f);
        if (MathF.Abs(lean) + MathF.Abs(swing) < 0.01f)
            return;
        Node.Rotation = Geometry.Turn(Node.Rotation.Yaw(), lean);
        shadow.Rotation = Geometry.Turn(0, -lean);
    }
}
