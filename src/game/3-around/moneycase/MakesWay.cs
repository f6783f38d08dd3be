using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Floats aside for the player and back again, so that he never has his head in it.</summary>
public sealed class MakesWay : Component
{
    const float Distance = 1.5f;
    const float Haste = 12; // quicker than he runs

    Vector3 home;

    protected override void Created() => home = Node.Position;

    protected override void Update()
    {
        var player = The.Player.Feet with { Y = home.Y };
        var goal = home;
        // It stays on the side where it is, so it never passes through him.
        if (Vector3.Distance(player, home) < Distance)
            goal = player + Geometry.Turn((Vector3.Lerp(Node.Position, home, 0.2f) - player).Yaw()).Forward() * Distance;
        if (Vector3.DistanceSquared(Node.Position, goal) > 1e-6f)
            Node.Position = Vector3.Lerp(Node.Position, goal, Geometry.CatchUp(Haste, Clock.Delta));
    }
}
