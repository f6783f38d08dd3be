using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Box after box is let down where this stands and slides off to its right, as far as the yard has room.</summary>
public sealed class DeliveryYard(float yardLength) : Component, IDropZone
{
    static readonly Vector3 gap = new(0.3f, 0, 0.06f); // or a row would look like one long box
    static readonly Vector3 roomOnABox = new(0.9f, 0.36f, 0.55f);
    static readonly float[] lanes = [0, 1.05f, -1.05f];
    const float BoxHeight = 0.42f;
    const float DropHeight = 0.3f, OverEverything = 3;
    const float Grip = 11.7f; // of a carton on asphalt: the square of its speed, for a metre

    public Sound Arrival => Sounds.orderDeliveredSound;

    public void Drop(DeliveredBox box)
    {
        var (start, way) = FreeLane(box.Size with { Y = roomOnABox.Y } + gap) ?? (TopOfLowestPile(), 0);
        // Saved where it will get to: should the game end on its way there, it doesn't block the lane for the next ones.
        Scene.Add(box.Node.At(start + Node.Right * way, Node.Rotation.Yaw()));
        box.Save();
        if (Clock.Stands)
            return; // nothing slides while the station stands still
        box.Node.Position = start;
        box.Get<Body>()!.Velocity = Node.Right * MathF.Sqrt(Grip * way);
    }

    /// <summary>Where it slides without a bump, and how far. Null when the yard is full.</summary>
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

    /// <summary>A box that slid over the others would trip, so it is set down on one of them.</summary>
    Vector3 TopOfLowestPile() => ActiveSet<DeliveredBox>.Snapshot([])
        .Where(box => !box.IsCarried && IsInYard(box.Node.WorldPosition))
        .Select(box => box.Node.WorldPosition + Vector3.UnitY * box.Size.Y)
        .Where(top => IsFree(top + Vector3.UnitY * DropHeight, roomOnABox))
        .OrderBy(top => MathF.Round(top.Y / BoxHeight))
        .FirstOrDefault(Node.ToWorld(new(0, OverEverything, 0)));

    bool IsInYard(Vector3 place) =>
        Node.ToLocal(place) is var here && here.X > -1 && here.X < yardLength + 1 && MathF.Abs(here.Z) < lanes.Max() + 0.5f;

    bool IsFree(Vector3 middle, Vector3 room) => App.Physics.InBox(middle, room, Node.Rotation, new Collider[1]) == 0;
}
