namespace Tollaven.Engine;

/// <summary>A box along the world's axes that is lit by its own lamps, as bright at night as by day.</summary>
public sealed class Room(Box space, RoomLight light) : Component
{
    public RoomLight Light => light;
    public Box Space => space.Moved(Node.World);

    protected override void Enabled() => App.Look.Add(this);
    protected override void Disabled() => App.Look.Remove(this);
}

/// <summary>The light in a room.</summary>
public sealed record RoomLight
{
    public Colour Above { get; init; } = "#F3EBE1";
    public Colour Below { get; init; } = "#E2D4C9";
    /// <summary>Comes from the side of the windows.</summary>
    public Colour Side { get; init; } = "#75695A";
    public Colour ShadeTint { get; init; } = "#B39AA6";
}
