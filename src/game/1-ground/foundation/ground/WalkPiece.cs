using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Adds its node to the walk map, as a floor to walk on or as an obstacle to walk around. The node is a box of one metre, scaled to the
/// right size.
/// </summary>
public sealed class WalkPiece(bool isFloor) : Component
{
    const float LowestObstacle = 0.35f; // people step over anything lower
    const float Headroom = 2.3f;

    WalkMap.Piece? piece;
    int movesWhenAdded;

    protected override void Enabled() => AddToMap();
    protected override void Disabled() => RemoveFromMap();

    protected override void LateUpdate()
    {
        if (Node.Moves == movesWhenAdded)
            return;
        RemoveFromMap();
        AddToMap();
    }

    void AddToMap()
    {
        movesWhenAdded = Node.Moves;
        var (middle, size, yaw) = (Node.WorldPosition, Vector3.Abs(Node.WorldScale), Node.WorldRotation.Yaw());
        var top = middle + new Vector3(0, size.Y / 2, 0);
        var level = Node.InParents<WalkGround>()!.Node.WorldPosition.Y;
        if (isFloor)
            piece = Node.WalkMap.AddFloor(top, new(size.X, size.Z));
        else if (top.Y > level + LowestObstacle && middle.Y - size.Y / 2 < level + Headroom)
            piece = Node.WalkMap.AddObstacle(middle, new(size.X, size.Z), yaw);
    }

    void RemoveFromMap()
    {
        piece?.Remove();
        piece = null;
    }
}
