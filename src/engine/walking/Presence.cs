using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Somebody the people of a map make way for. By itself it is for the player, who walks as he likes.</summary>
public class Presence(WalkMap map, float radius) : Component
{
    public WalkMap Map { get; private protected set; } = map;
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

    protected override void Disabled() => Map.People.Remove(this);

    protected override void Update()
    {
        var place = Node.WorldPosition;
        if (Clock.Delta > 0)
            Velocity = (place - Place).Flat() / Clock.Delta;
        Place = place;
    }
}
