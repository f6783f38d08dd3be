using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A floor to walk on or a thing to walk around: a box one unit wide, scaled to its size.</summary>
public sealed class WalkPiece(bool isFloor) : Component
{
    const float LowestObstacle = 0.35f; // lower things are steps
    const float Headroom = 2.3f;

    WalkMap.Piece? piece;
    int entered;

    protected override void Enabled() => Enter();
    protected override void Disabled() => Leave();

    protected override void LateUpdate()
    {
        if (Node.Moves == entered)
            return;
        Leave();
        Enter();
    }

    void Enter()
    {
        entered = Node.Moves;
        var (middle, size, yaw) = (Node.WorldPosition, Vector3.Abs(Node.WorldScale), Node.WorldRotation.Yaw());
        var top = middle + new Vector3(0, size.Y / 2, 0);
        var level = Node.InParents<WalkGround>()!.Node.WorldPosition.Y;
        if (isFloor)
            piece = Node.WalkMap.AddFloor(top, new(size.X, size.Z));
        else if (top.Y > level + LowestObstacle && middle.Y - size.Y / 2 < level + Headroom)
            piece = Node.WalkMap.AddObstacle(middle, new(size.X, size.Z), yaw);
    }

    void Leave()
    {
        piece?.Remove();
        piece = null;
    }
}
