using System.Numerics;

namespace Tollaven.Engine;

/// <summary>A person or thing that walkers avoid, such as the player. People who find their own way are a <see cref="Walker"/>.</summary>
public class Presence(float radius) : Component
{
    WalkMap? map;

    /// <summary>The walk map of the nearest WalkGround above, unless <see cref="MoveTo"/> has set another one.</summary>
    public WalkMap Map => map ??= Node.WalkMap;
    public float Radius => radius;
    /// <summary>True for things that lie around, such as boxes. People avoid them if they can, but aren't pushed away by them.</summary>
    public bool IsClutter { get; init; }
    public Vector3 Place { get; private protected set; }
    /// <summary>In metres per second.</summary>
    public Vector3 Velocity { get; private protected set; }

    protected override void Enabled()
    {
        Place = Node.WorldPosition;
        Map.People.Add(this);
    }

    protected override void Disabled()
    {
        Velocity = default;
        map?.People.Remove(this);
        map = null;
    }

    /// <summary>Switches to another map. For people who visit another place without leaving their branch of the node tree.</summary>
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
