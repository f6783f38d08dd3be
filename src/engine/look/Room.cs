namespace Tollaven.Engine;

/// <summary>The inside of a building: a box with its own light, which is the same by day and by night.</summary>
public sealed class Room(Box space, RoomLight light) : Component
{
    public RoomLight Light => light;
    public Box Space => space.Transformed(Node.World);

    protected override void Enabled() => App.Look.Add(this);
    protected override void Disabled() => App.Look.Remove(this);
}

/// <summary>The colours of the light in a room. Above, Below and ShadeTint are like those of Sky.</summary>
public sealed record RoomLight
{
    public Colour Above { get; init; } = "#F3EBE1";
    public Colour Below { get; init; } = "#E2D4C9";
    /// <summary>Additional light from one side, as if through windows.</summary>
    public Colour Side { get; init; } = "#75695A";
    public Colour ShadeTint { get; init; } = "#B39AA6";
}
