using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>How goods and boxes get from one place to another.</summary>
public static class Hop
{
    /// <summary>The next hop of a thing takes the place of the last.</summary>
    public const string Property = "hop";

    /// <summary>Jumps to a place of its parent's, turning and growing on the way.</summary>
    public static Tween HopTo(this Node node, Vector3 goal, Quaternion turn, float size, float height, double seconds) =>
        node.Tween(Property, seconds, node.Arc(goal, turn, size, height)).Ease(Ease.Linear);

    /// <summary>Puts it at a share of such a jump from where it is now.</summary>
    public static Action<float> Arc(this Node node, Vector3 goal, Quaternion turn, float size, float height)
    {
        var (place, facing, scale) = (node.Position, node.Rotation, node.Scale);
        return t =>
        {
            node.Position = Vector3.Lerp(place, goal, t) + new Vector3(0, 4 * height * t * (1 - t), 0);
            node.Rotation = Quaternion.Slerp(facing, turn, t);
            node.Scale = Vector3.Lerp(scale, new(size), t);
        };
    }
}
