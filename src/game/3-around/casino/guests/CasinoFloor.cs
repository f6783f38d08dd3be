using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Knows where everybody in the hall is, and finds free places for guests: at a game, on a seat, or just to stand.</summary>
public sealed class CasinoFloor
{
    readonly Node hall, arrival;
    readonly IReadOnlyList<CasinoCrowd.Visitor> visitors;

    public CasinoFloor(CasinoPlan plan, Node hall, IReadOnlyList<CasinoCrowd.Station> stations, IReadOnlyList<CasinoCrowd.Visitor> visitors)
    {
        this.hall = hall;
        this.visitors = visitors;
        arrival = hall.Get<CasinoRoom>()!.Arrival;
        Stations = stations;
        Sights = [.. plan.WanderPoints.Select(point => GroundNear(hall.ToWorld(point), 0.85f)).OfType<Vector3>()];
        Entrance = hall.ToWorld(plan.GuestEntrance);
    }

    public IReadOnlyList<CasinoCrowd.Station> Stations { get; }
    /// <summary>The points where strolling guests stop to look.</summary>
    public IReadOnlyList<Vector3> Sights { get; }
    /// <summary>Where guests come in and disappear again.</summary>
    public Vector3 Entrance { get; }

    /// <summary>How close guests may walk past the player, in metres. Near the point where players arrive, they get more room.</summary>
    public float PlayerWalkingClearance => PlayerTooClose(arrival.WorldPosition, 4) ? 1.8f : 0.7f;

    public Vector3? GroundNear(Vector3 point, float reach) =>
        hall.WalkMap.Nearest(point, CasinoPatronView.Gait, reach, out var free) ? free : null;

    /// <summary>Finds a free place, starting at the index given by the hint. Reserved machines come before all others.</summary>
    public CasinoCrowd.Station? Available(int hint, bool lounge, CasinoCrowd.Visitor visitor)
    {
        CasinoCrowd.Station? first = null;
        for (var i = 0; i < Stations.Count; i++)
        {
            var station = Stations[(hint + i) % Stations.Count];
            if (station.lounge != lounge || !IsFree(station, visitor))
                continue;
            if (station.npcOnly)
                return station;
            first ??= station;
        }
        return first;
    }

    /// <param name="fromPlayer">The least distance to the player, in metres.</param>
    public bool IsFree(Vector3 point, CasinoCrowd.Visitor visitor, float fromPlayer) =>
        EntryViewClear(point) && !PlayerTooClose(point, fromPlayer) && !PointInUse(point, visitor);

    bool IsFree(CasinoCrowd.Station station, CasinoCrowd.Visitor visitor) =>
        station is { owner: null, Busy: false, point: { } point } && IsFree(point, visitor, fromPlayer: station.npcOnly ? 0 : 1.2f);

    static bool PlayerTooClose(Vector3 point, float distance) => Geometry.FlatDistance(The.Player.Feet, point) < distance;

    /// <summary>
    /// False for points that would block the player's first view of the room. They are in a circle around the point of arrival, or in a
    /// lane in front of it.
    /// </summary>
    bool EntryViewClear(Vector3 point)
    {
        var seen = arrival.ToLocal(point).Flat();
        return seen.Length() >= 1.5f && (seen.Z is < -0.35f or > 3.6f || MathF.Abs(seen.X) > 1.55f);
    }

    /// <summary>True if another guest stands there or is on the way there.</summary>
    bool PointInUse(Vector3 point, CasinoCrowd.Visitor visitor)
    {
        const float Room = 0.7f;
        foreach (var other in visitors)
        {
            if (other != visitor && other.phase != CasinoCrowd.Phase.Away
                && (Geometry.FlatDistance(other.Position, point) < Room || Geometry.FlatDistance(other.HeadsFor, point) < Room))
                return true;
        }
        return false;
    }

    /// <summary>True if the guest can walk straight to this point without coming too close to anybody.</summary>
    public bool CanStepTo(Vector3 point, CasinoCrowd.Visitor visitor)
    {
        const float Shoulders = 0.12f;
        var here = visitor.Position;
        if (Geometry.FlatDistance(here, point) < 0.5f || !hall.WalkMap.Straight(here, point, CasinoPatronView.Gait, out _)
            || !IsFree(point, visitor, fromPlayer: 0)
            || !ClearStepPast(here, point, The.Player.Feet, MathF.Max(PlayerWalkingClearance, 0.75f)))
            return false;
        foreach (var other in visitors)
        {
            if (other != visitor && other.phase != CasinoCrowd.Phase.Away
                && !ClearStepPast(here, point, other.Position, 2 * CasinoPatronView.Gait.Radius + Shoulders))
                return false;
        }
        return true;
    }

    /// <summary>
    /// True if the step keeps this distance from an obstacle. A step that starts closer to it has to lead away and end far enough from it.
    /// </summary>
    static bool ClearStepPast(Vector3 from, Vector3 to, Vector3 obstacle, float radius)
    {
        var (step, away) = ((to - from).Flat(), (from - obstacle).Flat());
        var leads = Vector3.Dot(step, away);
        if ((away + step).Length() < radius)
            return false;
        return away.Length() < radius ? leads >= 0 : (away + step * Math.Clamp(-leads / step.LengthSquared(), 0, 1)).Length() >= radius;
    }
}
