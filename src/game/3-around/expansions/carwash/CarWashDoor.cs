using Tollaven.Engine;

namespace Tollaven;

/// <summary>The door of the washer's lounge. It swings open for him and for the player.</summary>
public sealed class CarWashDoor(Node leaf, Node washer) : Component
{
    const float Width = 1.7f, Depth = 1.2f; // so near counts as in the doorway
    const float OpenYaw = 90, OpenTime = 0.3f, CloseTime = 0.6f;

    readonly float closedYaw = leaf.Rotation.Yaw();
    float open;

    bool Holds(Node visitor) =>
        visitor.WorldPosition - Node.WorldPosition is var way && MathF.Abs(way.X) < Width && MathF.Abs(way.Z) < Depth;

    protected override void Update()
    {
        var wanted = Holds(washer) || Holds(The.Player.player) ? 1 : 0;
        if (open == wanted)
            return;
        open = Geometry.Towards(open, wanted, Clock.Delta / (wanted > open ? OpenTime : CloseTime));
        leaf.Rotation = Geometry.Turn(closedYaw + OpenYaw * Geometry.Smooth(open));
    }
}
