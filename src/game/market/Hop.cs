using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

public static class Hop
{
    /// <summary>Jumps to a place of its parent's, turning and growing on the way. The next hop takes the place of this one.</summary>
    public static Tween HopTo(this Node node, Vector3 goal, Quaternion turn, float size, float height, double seconds)
    {
        var (place, facing, scale) = (node.Position, node.Rotation, node.Scale);
        return node.Tween("hop", seconds, t =>
        {
            node.Position = Vector3.Lerp(place, goal, t) + new Vector3(0, 4 * height * t * (1 - t), 0);
            node.Rotation = Quaternion.Slerp(facing, turn, t);
            node.Scale = Vector3.Lerp(scale, new(size), t);
        }).Ease(Ease.Linear);
    }
}
