using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Makes goods, boxes, money and nozzles jump from one place to another.</summary>
public static class Hop
{
    /// <summary>Name of the tween. A new hop replaces one that is still running.</summary>
    public const string Property = "hop";

    /// <summary>Jumps to a position in the parent's space, turning and scaling on the way.</summary>
    public static Tween HopTo(this Node node, Vector3 goal, Quaternion turn, float size, float height, double seconds) =>
        node.HopTo(goal, turn, size, Vector3.UnitY * height, seconds);

    /// <param name="bow">Offset from the straight line at the middle of the jump.</param>
    public static Tween HopTo(this Node node, Vector3 goal, Quaternion turn, float size, Vector3 bow, double seconds) =>
        node.Tween(Property, seconds, node.Arc(goal, turn, size, bow)).Ease(Ease.Linear);

    /// <summary>Returns a function that puts the node at a point of such a jump, from 0 (where it is now) to 1.</summary>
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
