using System.Numerics;
using Tollaven.Engine;
using static Tollaven.InteractableObject;

namespace Tollaven;

/// <summary>Makes a small thing easier to aim at. Within this radius, it is selected unless the player aims at something else.</summary>
/// <param name="reach">Metres from the camera at which this still works.</param>
public sealed class AimHelp(InteractableObject thing, float radius, float reach) : Component
{
    protected override void Enabled() => ActiveSet<AimHelp>.Add(this);
    protected override void Disabled() => ActiveSet<AimHelp>.Remove(this);

    /// <summary>How near the ray comes to the thing before it hits something, in metres.</summary>
    /// <param name="clearDistance">Metres until the ray hits something.</param>
    public float DistanceFrom(Ray ray, float clearDistance) =>
        Vector3.Distance(ray.At(MathF.Min(DistanceAlong(ray), clearDistance)), Node.WorldPosition);

    float DistanceAlong(Ray ray) => Vector3.Dot(Node.WorldPosition - ray.From, ray.Direction);

    /// <summary>Returns the thing if the ray passes near enough and doesn't hit something before.</summary>
    public InteractableObject? SelectedBy(Ray ray, float clearDistance, Obstacle despite)
    {
        var distance = DistanceAlong(ray);
        var isNear = distance > 0 && (despite == Obstacle.Distance || distance <= reach) && distance - radius <= clearDistance
            && DistanceFrom(ray, distance) <= radius;
        return isNear && thing.IsUsable(despite) ? thing : null;
    }
}
