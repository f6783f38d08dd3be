using Tollaven.Engine;

namespace Tollaven;

/// <summary>The door of the washer's lounge. It swings open for the washer and for the player.</summary>
public sealed class CarWashDoor(Node leaf, Node washer) : Component
{
    const float Width = 1.7f, Depth = 1.2f; // metres to either side of the door's middle within which it opens
    const float OpenYaw = 90, OpenTime = 0.3f, CloseTime = 0.6f;

    readonly float closedYaw = leaf.Rotation.Yaw();
    float open;

    bool IsAtDoor(Node visitor) =>
        visitor.WorldPosition - Node.WorldPosition is var way && MathF.Abs(way.X) < Width && MathF.Abs(way.Z) < Depth;

    protected override void Update()
    {
        var wanted = IsAtDoor(washer) || IsAtDoor(The.Player.player) ? 1 : 0;
        if (open == wanted)
            return;
        open = Geometry.Towards(open, wanted, Clock.Delta / (wanted > open ? OpenTime : CloseTime));
        leaf.Rotation = Geometry.Turn(closedYaw + OpenYaw * Geometry.Smooth(open));
    }
}
