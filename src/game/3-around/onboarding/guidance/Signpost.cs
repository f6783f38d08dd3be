using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>When a wall hides a thing, it stands at the next corner of the way there, so that nobody is led into that wall.</summary>
public sealed class Signpost : Component
{
    const double LooksEvery = 1; // a way through the whole town takes a while to find
    const float Afar = 25, Passed = 1.8f, Detour = 0.5f, EyeHeight = 1.3f;
    const float Bulk = 0.8f; // what hides so little of the thing is part of it, or holds it

    readonly List<Vector3> corners = [];
    readonly Throttle looks = new(LooksEvery);
    Node? corner, goal;
    bool leadsRound;

    /// <summary>The thing itself, unless it lies in another room or far away, behind a wall.</summary>
    public Node Towards(Node thing)
    {
        corner ??= Node.Add(new Node("Next corner"));
        if (thing != goal || leadsRound && Geometry.FlatDistance(corner.WorldPosition, The.Player.Feet) < Passed)
            looks.Reset();
        goal = thing;
        if (looks.Allows(App.Real))
            leadsRound = NeedsWay(TutorialCameraFocus.AimAt(thing)) && FindCorner(TutorialCameraFocus.AimAt(thing));
        return leadsRound ? corner : thing;
    }

    // Out of a room one looks through its windows.
    bool NeedsWay(Vector3 place) => !IsInSight(place)
        && (Geometry.FlatDistance(The.Player.Feet, place) > Afar || RoomAt(place) is { } room && room != RoomAt(The.Player.Feet));

    Room? RoomAt(Vector3 place)
    {
        foreach (var room in App.Look.Rooms)
        {
            if (room.Space.Holds(place))
                return room;
        }
        return null;
    }

    bool IsInSight(Vector3 place)
    {
        var eye = The.Player.playerCamera.WorldPosition;
        var way = place - eye;
        return way.Length() <= Bulk
            || !App.Physics.Ray(new(eye, Vector3.Normalize(way)), way.Length() - Bulk, out _, Layers.Mask(Layers.Default));
    }

    /// <summary>The farthest that the player sees.</summary>
    bool FindCorner(Vector3 place)
    {
        var feet = The.Player.Feet;
        if (Node.WalkMap.Path(feet, place, SimulationPlayer.Gait, corners) == Route.None)
            return false;
        var (length, last) = (0f, feet);
        foreach (var next in corners)
        {
            length += Geometry.FlatDistance(last, next);
            last = next;
        }
        corners.RemoveAt(corners.Count - 1);
        corners.RemoveAll(next => Geometry.FlatDistance(next, feet) < Passed);
        if (corners.Count == 0 || length < Geometry.FlatDistance(feet, last) + Detour)
            return false;
        var seen = corners.FindLastIndex(next => IsInSight(next + Vector3.UnitY * EyeHeight));
        corner!.WorldPosition = corners[Math.Max(seen, 0)] + Vector3.UnitY * EyeHeight;
        return true;
    }
}
