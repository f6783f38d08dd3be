using System.Numerics;

namespace Tollaven.Engine;

/// <summary>The pose of one figure.</summary>
public sealed class Bones(Skeleton skeleton) : Component
{
    public Skeleton Skeleton => skeleton;
}
