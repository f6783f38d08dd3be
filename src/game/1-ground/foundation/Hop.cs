using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>How goods, boxes, money and nozzles get from one place to another.</summary>
public static class Hop
{
    /// <summary>The next hop of a thing takes the place of the last.</summary>
    public const string Property = "hop";

    /// <summary>Jumps to a place of its parent's, turning and growing on the way.</summary>
    public static Tween HopTo(this Node node, Vector3 goal, Quaternion turn, float size, float height, double seconds) =>
        node.HopTo(goal, turn, size, Vector3.UnitY * height, seconds);

    /// <param name="bow">How far it is off the straight line when it is half way.</param>
    public static Tween HopTo(this Node node, Vector3 goal, Quaternion turn, float size, Vector3 bow, double seconds) =>
        node.Tween(Property, seconds, node.Arc(goal, turn, size, bow)).Ease(Ease.Linear);

    /// <summary>Puts a thing at a share of such a jump from where it is now.</summary>
    public static Action<float> Arc(this Node node, Vector3 goal, Quaternion turn, float size, Vector3 bow)
    {
        var (place, facing, scale) = (node.Position, node.Rotation, node.Scale);
        return t =>
        {
            node.Position = Vector3.Lerp(place, goal, t) + bow * (4 * t * (1 - t));
            node.Rotation = Quaternion.Slerp(facing, turn, t);
            node.Scale = Vector3.Lerp(scale, new(size), t);
        };
    }
}
