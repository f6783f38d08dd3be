namespace Tollaven.Engine;

/// <summary>Gives its branch a walk map: whoever walks or stands in the way below it does so on this one.</summary>
public sealed class WalkGround(WalkMap map) : Component
{
    public WalkMap Map => map;
}

public static class WalkGrounds
{
    extension(Node node)
    {
        /// <summary>The map of the nearest ground above it.</summary>
        public WalkMap WalkMap =>
            node.InParents<WalkGround>()?.Map ?? throw new InvalidOperationException($"{node.Path} has no WalkGround above it to walk on.");
    }
}
