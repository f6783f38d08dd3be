using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The arm from which a gun's hose hangs. Arm and trolley move to keep the hose behind the person with the gun.</summary>
public sealed class CarWashBoom(Node trolley) : Component
{
    const float TrolleyMin = 0.6f, Arm = 2.45f;
    const float Behind = 0.6f, Beside = 0.35f; // metres; the trolley's place behind and to the right of the holder
    const float RestHoseLength = 2.4f, HeldHoseSlack = 1.2f;

    Rope hose = null!;
    Node tail = null!;
    float yaw;

    public void Connect(Node end, Colour colour)
    {
        var start = trolley.Add(new Node("Hose start") { Position = new(0, -0.14f, 0) });
        (tail, hose) = (end, Node.Parent!.Add(new Node("Hose")).Add(new Rope(start, end, 0.04f, Material.Solid, colour) { Lowest = 0.3f }));
    }

    /// <summary>Moves the arm a little further towards its place behind the holder, or back to rest if there is none.</summary>
    public void Follow(Node? holder)
    {
        var (heading, slide) = (0f, TrolleyMin);
        if (holder != null)
        {
            var offset = (holder.WorldPosition - holder.Forward * Behind + holder.Right * Beside - Node.WorldPosition).Flat();
            if (offset.Length() > Arm)
                offset = AsideFrom(holder) * Arm;
            (heading, slide) = (offset.Length() > 0.2f ? offset.Yaw() - 90 : yaw, Math.Clamp(offset.Length(), TrolleyMin, Arm));
        }
        var (turn, way) = (Geometry.AngleTo(yaw, heading), slide - trolley.Position.X);
        if (MathF.Abs(turn) > 0.1f || MathF.Abs(way) > 0.001f)
        {
            var blend = Geometry.CatchUp(8, Clock.Delta);
            Node.Rotation = Geometry.Turn(yaw += turn * blend);
            trolley.Position += Vector3.UnitX * way * blend;
        }
        hose.Length = MathF.Max(RestHoseLength, Vector3.Distance(trolley.WorldPosition, tail.WorldPosition) + HeldHoseSlack);
    }

    /// <summary>
    /// The best direction for the arm when it is too short to reach behind the holder. It should stay near them and out of their sight,
    /// without swinging far.
    /// </summary>
    Vector3 AsideFrom(Node holder)
    {
        var (best, least) = (Node.Right, float.MaxValue);
        for (var angle = 0; angle < 360; angle += 10)
        {
            var way = Geometry.Turn(angle).Forward();
            var toTip = (Node.WorldPosition + way * Arm - holder.WorldPosition).Flat();
            var score = 0.05f * (1 - Vector3.Dot(way, Node.Right)) + 0.02f * toTip.Length()
                + 0.5f * Vector3.Dot(holder.Forward, Vector3.Normalize(toTip));
            if (score < least)
                (best, least) = (way, score);
        }
        return best;
    }
}
