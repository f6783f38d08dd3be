using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Somebody the people of a map make way for. By itself it is for the player, who walks as he likes.</summary>
public class Presence(float radius) : Component
{
    WalkMap? map;

    /// <summary>The walk map of the ground above it, unless it was moved to another since it woke.</summary>
    public WalkMap Map => map ??= Node.WalkMap;
    public float Radius => radius;
    /// <summary>A thing that lies about: people walk around it where they can, and it pushes nobody.</summary>
    public bool IsClutter { get; init; }
    public Vector3 Place { get; private protected set; }
    /// <summary>Metres a second.</summary>
    public Vector3 Velocity { get; private protected set; }

    protected override void Enabled()
    {
        Place = Node.WorldPosition;
        Velocity = default;
        Map.People.Add(this);
    }

    protected override void Disabled()
    {
        map?.People.Remove(this);
        map = null;
    }

    /// <summary>For somebody who visits another place without leaving his branch.</summary>
    public void MoveTo(WalkMap other)
    {
        if (IsLive && other != map)
        {
            map?.People.Remove(this);
            other.People.Add(this);
        }
        map = other;
    }

    protected override void Update()
    {
        var place = Node.WorldPosition;
        if (Clock.Delta > 0)
            Velocity = (place - Place).Flat() / Clock.Delta;
        Place = place;
    }
}
