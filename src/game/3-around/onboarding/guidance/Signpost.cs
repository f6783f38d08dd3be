using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Leads the player around walls. If a wall hides the target, the pointer shows the next corner on the way there instead.
/// </summary>
public sealed class Signpost : Component
{
    const double SearchEvery = 1; // seconds, because a path through the whole town takes a while to find
    const float FarAway = 25, ReachedWithin = 1.8f, Detour = 0.5f, EyeHeight = 1.3f; // metres
    const float TargetRadius = 0.8f; // metres; an obstacle this close to the target is part of it, or holds it

    readonly List<Vector3> corners = [];
    readonly Throttle searches = new(SearchEvery);
    Node? corner, goal;
    bool leadsToCorner;

    /// <summary>
    /// Returns the thing itself. If a wall hides it and it is far away or in another room, returns the next corner on the way there.
    /// </summary>
    public Node Towards(Node thing)
    {
        corner ??= Node.Add(new Node("Next corner"));
        if (thing != goal || leadsToCorner && Geometry.FlatDistance(corner.WorldPosition, The.Player.Feet) < ReachedWithin)
            searches.Reset();
        goal = thing;
        if (searches.Allows(App.Real))
            leadsToCorner = NeedsDetour(TutorialCameraFocus.AimAt(thing)) && FindCorner(TutorialCameraFocus.AimAt(thing));
        return leadsToCorner ? corner : thing;
    }

    // From inside a room, things outside need no detour: the player sees them through the windows.
    bool NeedsDetour(Vector3 place) => !IsInSight(place)
        && (Geometry.FlatDistance(The.Player.Feet, place) > FarAway
            || App.Look.RoomAt(place) is { } room && room != App.Look.RoomAt(The.Player.Feet));

    bool IsInSight(Vector3 place)
    {
        var eye = The.Player.playerCamera.WorldPosition;
        var way = place - eye;
        return way.Length() <= TargetRadius
            || !App.Physics.Ray(new(eye, Vector3.Normalize(way)), way.Length() - TargetRadius, out _, Layers.Mask(Layers.Default));
    }

    /// <summary>
    /// Moves the corner's node to the farthest corner of the path that the player can see. Returns false if no detour is needed.
    /// </summary>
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
        corners.RemoveAll(next => Geometry.FlatDistance(next, feet) < ReachedWithin);
        if (corners.Count == 0 || length < Geometry.FlatDistance(feet, last) + Detour)
            return false;
        var seen = corners.FindLastIndex(next => IsInSight(next + Vector3.UnitY * EyeHeight));
        corner!.WorldPosition = corners[Math.Max(seen, 0)] + Vector3.UnitY * EyeHeight;
        return true;
    }
}
