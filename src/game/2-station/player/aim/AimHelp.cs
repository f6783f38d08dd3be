using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A small thing's place in the air: whoever looks so near past it, and at nothing else he could use, means that thing.</summary>
public sealed class AimHelp(InteractableObject thing, float radius, float reach) : Component
{
    protected override void Enabled() => ActiveSet<AimHelp>.Add(this);
    protected override void Disabled() => ActiveSet<AimHelp>.Remove(this);

    /// <summary>How near the ray comes to it on its free way, in metres.</summary>
    public float MissedBy(Ray ray, float freeWay) =>
        Vector3.Distance(ray.At(MathF.Min(DistanceAlong(ray), freeWay)), Node.WorldPosition);

    float DistanceAlong(Ray ray) => Vector3.Dot(Node.WorldPosition - ray.From, ray.Way);

    /// <summary>The thing, when the ray passes near with this much free way before it.</summary>
    public InteractableObject? MeantBy(Ray ray, float freeWay, bool fromAfar)
    {
        var distance = DistanceAlong(ray);
        var isNear = distance > 0 && (fromAfar || distance <= reach) && distance - radius <= freeWay
            && MissedBy(ray, distance) <= radius;
        return isNear && thing is { IsLive: true, ConditionForFrame: true } && (fromAfar || thing.IsInReach) ? thing : null;
    }
}
