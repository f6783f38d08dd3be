using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Moves its node aside when the player comes close, so that the camera never gets inside it.</summary>
public sealed class MakesWay : Component
{
    const float Distance = 1.5f; // metres
    const float CatchUpRate = 12; // fast enough for a running player

    Vector3 home;

    protected override void Created() => home = Node.Position;

    protected override void Update()
    {
        var player = The.Player.Feet with { Y = home.Y };
        var goal = home;
        // The node stays on its current side of the player, so it never passes through them.
        if (Vector3.Distance(player, home) < Distance)
            goal = player + Geometry.Turn((Vector3.Lerp(Node.Position, home, 0.2f) - player).Yaw()).Forward() * Distance;
        if (Vector3.DistanceSquared(Node.Position, goal) > 1e-6f)
            Node.Position = Vector3.Lerp(Node.Position, goal, Geometry.CatchUp(CatchUpRate, Clock.Delta));
    }
}
