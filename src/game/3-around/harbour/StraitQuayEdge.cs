using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Invisible walls in the gaps that the quay's rails leave for boats. They keep the player out of the water, but don't block their aim.
/// </summary>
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
