using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Where the station's deliveries arrive. Each box is dropped at this node and slides to the right as far as there is room.
/// </summary>
public sealed class DeliveryYard(float yardLength) : Component, IDropZone
{
    static readonly Vector3 gap = new(0.3f, 0, 0.06f); // without it, a row would look like one long box
    static readonly Vector3 roomOnTop = new(0.9f, 0.36f, 0.55f);
    static readonly float[] lanes = [0, 1.05f, -1.05f];
    const float BoxHeight = 0.42f;
    const float DropHeight = 0.3f, OverEverything = 3;
    const float Grip = 11.7f; // friction of a carton on asphalt: its squared starting speed per metre that it slides

    public Sound Arrival => Sounds.orderDeliveredSound;

    public void Drop(DeliveredBox box)
    {
        var (start, way) = FreeLane(box.Size with { Y = roomOnTop.Y } + gap) ?? (TopOfLowestPile(), 0);
        // Saved where it will come to rest. If the game ends while it slides, it doesn't block the lane for the next boxes.
        Scene.Add(box.Node.At(start + Node.Right * way, Node.Rotation.Yaw()));
        box.Save();
        if (Clock.IsPaused)
            return; // nothing slides while the clock is stopped
        box.Node.Position = start;
        box.Get<Body>()!.Velocity = Node.Right * MathF.Sqrt(Grip * way);
    }

    /// <summary>Finds where a box can start and how far it can slide without hitting anything. Null if the yard is full.</summary>
    (Vector3 Start, float Way)? FreeLane(Vector3 room)
    {
        const float Step = 0.1f;
        foreach (var lane in lanes)
        {
            var start = Node.ToWorld(new(0, DropHeight, lane));
            var way = 0f;
            while (way < yardLength && IsFree(start + Node.Right * way, room))
                way += Step;
            if (way > 0)
                return (start, way - Step);
        }
        return null;
    }

    /// <summary>In a full yard, boxes are placed on top of others. If they slid across them, they would topple.</summary>
    Vector3 TopOfLowestPile() => ActiveSet<DeliveredBox>.Snapshot([])
        .Where(box => !box.IsCarried && IsInYard(box.Node.WorldPosition))
        .Select(box => box.Node.WorldPosition + Vector3.UnitY * box.Size.Y)
        .Where(top => IsFree(top + Vector3.UnitY * DropHeight, roomOnTop))
        .OrderBy(top => MathF.Round(top.Y / BoxHeight))
        .FirstOrDefault(Node.ToWorld(new(0, OverEverything, 0)));

    bool IsInYard(Vector3 place) =>
        Node.ToLocal(place) is var here && here.X > -1 && here.X < yardLength + 1 && MathF.Abs(here.Z) < lanes.Max() + 0.5f;

    bool IsFree(Vector3 middle, Vector3 room) => App.Physics.InBox(middle, room, Node.Rotation, new Collider[1]) == 0;
}
