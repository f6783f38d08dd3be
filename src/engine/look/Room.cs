using System.Numerics;

namespace Tollaven.Engine;

/// <summary>The inside of a building: a box with its own light, which is the same by day and by night.</summary>
/// <param name="windows">
/// The directions of the walls that have windows or open doors. Nothing in the room is drawn while the camera is outside and behind all of
/// them. Leave this out if all walls have windows.
/// </param>
public sealed class Room(Box space, RoomLight light, params Vector3[] windows) : Component
{
    public RoomLight Light => light;
    public Box Space => space.Transformed(Node.World);

    /// <summary>True if a camera at this point may see things in the room, from inside or through a window.</summary>
    internal bool CanBeSeenFrom(Vector3 eye)
    {
        var box = Space;
        if (windows.Length == 0 || box.Contains(eye))
            return true;
        foreach (var way in windows)
        {
            if (Vector3.Dot(eye - box.Centre, way) > Vector3.Dot(box.Size / 2, Vector3.Abs(way)))
                return true;
        }
        return false;
    }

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
