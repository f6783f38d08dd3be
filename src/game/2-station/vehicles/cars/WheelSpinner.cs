using Tollaven.Engine;

namespace Tollaven;

/// <summary>Rolls a vehicle's wheels as it drives, and steers the front ones into bends.</summary>
public sealed class WheelSpinner(PathFollower follower) : Component
{
    const float Steering = 1.5f; // the wheels turn by this factor more than the road bends

    Node[] wheels = [];
    float rolled;

    protected override void Created() =>
        wheels = [.. Node.Children.Where(part => part.Name.StartsWith("Wheel", StringComparison.Ordinal))];

    protected override void LateUpdate()
    {
        if (follower.road is not { } road || follower.distanceTravelled == rolled)
            return;
        rolled = follower.distanceTravelled;
        var ahead = road.curve.At(rolled + follower.Length * Road.Axle).Way.Yaw();
        var steer = Geometry.AngleTo(Node.Rotation.Yaw(), ahead) * Steering;
        var radius = wheels[0].Position.Y;
        var turned = rolled / radius / Geometry.Degrees % 360;
        foreach (var wheel in wheels)
            wheel.Rotation = Geometry.Turn(wheel.Name.Contains("front", StringComparison.Ordinal) ? steer : 0, turned);
    }
}
