using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Finds paths, free places and clear lines of sight for the story of the first visit.</summary>
public static class CasinoIntroRoute
{
    const float DoorReach = 2.8f, Storey = 3;
    /// <summary>Two points with a smaller difference in height are on the same floor.</summary>
    public const float SameFloor = 1.1f;

    static readonly RayHit[] sightHits = new RayHit[32];
    static readonly Collider[] inTheWay = new Collider[16];
    static readonly List<Vector3> corners = [];
    static readonly float[] doorstepDistances = [1.7f, 2.3f, 3], doorstepSides = [0.8f, -0.8f, 0];

    static WalkMap Map => CasinoHostNavigation.Map;
    static Gait Gait => CasinoHostNavigation.Gait;

    public static CasinoDoor? FindDoor(Scene scene, bool exit) =>
        scene.InChildren<CasinoDoor>().FirstOrDefault(door => door.IsLive && door.IsExit == exit);

    /// <summary>The door on the player's side: the entrance if they are outside, the exit if they are inside.</summary>
    public static CasinoDoor? NearDoor => FindDoor(Place.Current!.Scene, exit: PlayerVisit.IsInside);

    public static bool AtDoor(CasinoDoor? door, Vector3 player) =>
        door != null && MathF.Abs(player.Y - door.Node.WorldPosition.Y) <= Storey && door.DistanceTo(player) <= DoorReach;

    /// <summary>Finds a place for the owner in front of a door, if possible not right in the way.</summary>
    /// <param name="from">If it is given, a path must lead from here to the place.</param>
    public static Vector3? TryDoorstep(CasinoDoor? door, Vector3? from = null)
    {
        const float Clearance = 0.7f, Leeway = 0.8f;
        if (door == null)
            return null;
        var (sill, ahead) = (door.Sill, door.Node.Forward);
        foreach (var distance in doorstepDistances)
        {
            foreach (var side in doorstepSides)
            {
                if (GroundNear(sill + ahead * distance + door.Node.Right * side, Leeway) is { } point
                    && MathF.Abs(point.Y - sill.Y) <= Clearance && Vector3.Dot(point - sill, ahead) >= Clearance
                    && CanStand(point) && (from == null || CompletePath(from.Value, point)))
                    return point;
            }
        }
        return null;
    }

    /// <summary>The direction in which the path to a door begins.</summary>
    public static Vector3? FirstLeg(CasinoDoor door, Vector3 feet)
    {
        if (TryDoorstep(door, feet) == null) // this also writes the path into corners
            return null;
        var leg = (corners.FirstOrDefault(corner => Geometry.FlatDistance(corner, feet) >= 1, corners[^1]) - feet).Flat();
        return leg.Length() < 0.2f ? null : Vector3.Normalize(leg);
    }

    public static Vector3? GroundNear(Vector3 point, float reach) => Map.Nearest(point, Gait, reach, out var found) ? found : null;

    public static bool CompletePath(Vector3 from, Vector3 to) =>
        GroundNear(from, reach: 1.5f) is { } start && MathF.Abs(start.Y - from.Y) < SameFloor
        && Map.Path(start, to, Gait, corners) == Route.Complete;

    /// <summary>True if there is room for the owner. People are not in the way, because they step aside for him.</summary>
    public static bool CanStand(Vector3 point)
    {
        const float Radius = 0.27f, Kerb = 0.18f, Shins = 0.36f, Head = 2.13f;
        var things = ~Layers.Mask(Layers.Player, Layers.Customer);
        var count = Game.App.Physics.InCapsule(point + Vector3.UnitY * Shins, point + Vector3.UnitY * Head, Radius, inTheWay, things);
        foreach (var thing in inTheWay.AsSpan(0, count))
        {
            if (thing.Bounds.Most.Y > point.Y + Kerb)
                return false;
        }
        return true;
    }

    /// <summary>True if the owner could walk straight up to the player.</summary>
    public static bool SharesMeetingSpace(Vector3 host, Vector3 player) =>
        GroundNear(player, reach: 0.65f) is { } near && Geometry.FlatDistance(near, player) <= 0.35f
        && GroundNear(host, reach: 0.2f) is { } start && Map.Straight(start, near, Gait, out _);

    /// <summary>True if nothing is between the two points, apart from the player and the owner themselves.</summary>
    public static bool HasClearSight(Vector3 from, Vector3 to, Node? host)
    {
        var length = Vector3.Distance(from, to);
        if (length < 0.01f)
            return true;
        var count = Game.App.Physics.Ray(new(from, (to - from) / length), length, sightHits, except: The.Player.player);
        foreach (var hit in sightHits.AsSpan(0, count))
        {
            if (host == null || !hit.Node.IsPartOf(host))
                return false;
        }
        return true;
    }
}
