namespace Tollaven.Engine;

/// <summary>Sets the walk map for a branch of nodes. Everybody in the branch walks on this map.</summary>
public sealed class WalkGround(WalkMap map) : Component
{
    public WalkMap Map => map;
}

public static class WalkGrounds
{
    extension(Node node)
    {
        /// <summary>The walk map of the nearest WalkGround, on this node or above it.</summary>
        public WalkMap WalkMap =>
            node.InParents<WalkGround>()?.Map ?? throw new InvalidOperationException($"{node.Path} has no WalkGround above it.");
    }
}
