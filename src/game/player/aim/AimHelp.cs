using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A small thing's spot in the air: whoever looks so near past it, and at nothing else he could use, means that thing.</summary>
public sealed class AimHelp(InteractableObject thing, float radius, float reach) : Component
{
    protected override void Enabled() => ActiveSet<AimHelp>.Add(this);
    protected override void Disabled() => ActiveSet<AimHelp>.Remove(this);

    /// <summary>How far the ray passes it by, in metres.</summary>
    public float MissedBy(Ray ray) => Vector3.Cross(Node.WorldPosition - ray.From, ray.Way).Length();

    /// <summary>The thing, when the ray passes near with this much free way before it.</summary>
    public InteractableObject? MeantBy(Ray ray, float freeWay)
    {
        var distance = Vector3.Dot(Node.WorldPosition - ray.From, ray.Way);
        var isNear = distance > 0 && distance <= reach && distance - radius <= freeWay && MissedBy(ray) <= radius;
        return isNear && thing is { IsLive: true, ConditionForFrame: true } ? thing : null;
    }
}
