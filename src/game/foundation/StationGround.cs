using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Where people can walk at the station. Floors and furniture enter themselves when they wake.</summary>
public static class StationGround
{
    static readonly Vector2 Least = new(-70, -80), Most = new(80, 62);

    public static WalkMap Map { get; private set; } = null!;

    const int StaffOnly = 1;

    /// <summary>Whoever is no staff keeps out from behind the counters.</summary>
    public static readonly Gait Customers = new(0.35f, ~(1u << StaffOnly));

    public static void Reset() => Map = new(Least, Most);

    /// <summary>The highest floor counts, so this one lies a hair above the other.</summary>
    public static void CloseToCustomers(Box area) =>
        Map.AddFloor(area.Centre with { Y = area.Most.Y + 0.001f }, new(area.Size.X, area.Size.Z), StaffOnly);
}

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
        if (isFloor)
            piece = StationGround.Map.AddFloor(top, new(size.X, size.Z));
        else if (top.Y > LowestObstacle && middle.Y - size.Y / 2 < Headroom)
            piece = StationGround.Map.AddObstacle(middle, new(size.X, size.Z), yaw);
    }

    void Leave()
    {
        piece?.Remove();
        piece = null;
    }
}
