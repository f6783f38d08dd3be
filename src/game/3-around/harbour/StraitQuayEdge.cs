using Tollaven.Engine;

namespace Tollaven;

/// <summary>Where the rails leave a gap for a boat, an unseen wall keeps the player out of the water. His aim passes through it.</summary>
public static class StraitQuayEdge
{
    public static Node Make(SitePlan plan)
    {
        var edge = new Node("Quay edge") { Layer = Layers.IgnoreRaycast };
        foreach (var gap in plan.Names.Where(id => id.StartsWith("rail-gap-", StringComparison.Ordinal)).Select(plan.Area))
            edge.Add(new BoxCollider(gap.Size) { Centre = gap.Centre });
        return edge;
    }
}
