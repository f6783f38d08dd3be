using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Where a ray or a moving shape hit a collider. The normal points out of the surface.</summary>
public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    public Node Node => Collider.Node;
}
