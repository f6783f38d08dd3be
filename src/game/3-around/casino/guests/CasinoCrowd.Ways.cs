using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

// Where a guest may be, and how he gets past the player and the others.
public sealed partial class CasinoCrowd
{
    const float Stalled = 1.4f; // seconds

    static readonly float[] stepLengths = [1.1f, 1.75f], stepTurns = [45, -45, 90, -90, 135, -135];

    static Vector3 Player => The.Player.Feet;
    Node Arrival => Get<CasinoRoom>()!.Arrival;

    /// <summary>Who has just come in is given more room.</summary>
    float PlayerWalkingClearance => PlayerTooClose(Arrival.WorldPosition, 4) ? 1.8f : 0.7f;

    static bool PlayerTooClose(Vector3 point, float distance) => Geometry.FlatDistance(Player, point) < distance;

    Vector3? Snap(Vector3 point, float reach) => Node.WalkMap.Nearest(point, CasinoPatronView.Gait, reach, out var free) ? free : null;

    /// <summary>The first free station from the hint on; a reserved one before any other, if those are preferred.</summary>
    Station? Available(int hint, bool preferReserved, bool lounge, Visitor? visitor = null)
    {
        for (var i = preferReserved ? 0 : stations.Length; i < 2 * stations.Length; i++)
        {
            var station = stations[(hint + i) % stations.Length];
            if (station is { owner: null, Busy: false, point: { } point } && station.lounge == lounge
                && (station.npcOnly || i >= stations.Length) && IsFree(point, visitor, station.npcOnly ? 0 : 1.2f))
                return station;
        }
        return null;
    }

    bool IsFree(Vector3 point, Visitor? visitor, float fromPlayer) =>
        EntryViewClear(point) && !PlayerTooClose(point, fromPlayer) && !PointInUse(visitor, point);

    /// <summary>The player's first view into the room stays free: a circle around him, and a lane ahead.</summary>
    bool EntryViewClear(Vector3 point)
    {
        var seen = Arrival.ToLocal(point).Flat();
        return seen.Length() >= 1.5f && (seen.Z is < -0.35f or > 3.6f || MathF.Abs(seen.X) > 1.55f);
    }

    /// <summary>Somebody else is there, or on his way.</summary>
    bool PointInUse(Visitor? visitor, Vector3 point)
    {
        const float Room = 0.7f;
        foreach (var other in visitors)
        {
            if (other == visitor || other.phase == Phase.Away)
                continue;
            var heading = !other.IsWalking ? other.station!.approach
                : other.station != null || other.detouring || other is { phase: Phase.Roaming, roamPoint: >= 0 } ? other.destination
                : other.Position;
            if (Geometry.FlatDistance(other.Position, point) < Room || Geometry.FlatDistance(heading, point) < Room)
                return true;
        }
        return false;
    }

    bool SpawnAt(Visitor visitor, Vector3 place)
    {
        if (Snap(place, 1) is not { } point || !IsFree(point, visitor, 2))
            return false;
        visitor.agent.PlaceAt(point);
        visitor.view.Node.Active = true;
        return true;
    }

    bool Destination(Visitor visitor, Vector3 target)
    {
        if (Snap(target, 0.85f) is not { } point || visitor.agent.GoTo(point) == Route.None)
            return false;
        visitor.destination = point;
        ResetProgress(visitor);
        return true;
    }

    static void ResetProgress(Visitor visitor)
    {
        visitor.detouring = false;
        visitor.stalledFor = 0;
        visitor.progressPosition = visitor.Position;
    }

    /// <summary>A visitor waits while the player is close and in the direction he wants to go.</summary>
    void YieldToPlayer(Visitor visitor)
    {
        var (toPlayer, way) = ((Player - visitor.Position).Flat(), (visitor.agent.NextCorner - visitor.Position).Flat());
        var yields = !visitor.IsThere && toPlayer.Length() < PlayerWalkingClearance && Vector3.Dot(toPlayer, way) > 0;
        if (yields == visitor.yields)
            return;
        visitor.yields = yields;
        if (yields)
            visitor.agent.Stop();
        else
            visitor.agent.Resume();
    }

    void TrackProgress(Visitor visitor)
    {
        if (!visitor.IsThere && Geometry.FlatDistance(visitor.Position, visitor.progressPosition) < 0.15f)
            visitor.stalledFor += Clock.Delta;
        else
            (visitor.stalledFor, visitor.progressPosition) = (0, visitor.Position);
    }

    /// <summary>Who is stuck takes a step aside and then walks on. True while he is busy with that.</summary>
    bool RecoverWalking(Visitor visitor)
    {
        if (visitor.detouring)
        {
            if (!visitor.IsThere && !visitor.IsCutOff && Now < visitor.detourUntil)
                return true;
            Destination(visitor, visitor.resumeDestination);
            (visitor.detouring, visitor.retryDetourAt) = (false, Now + 1);
            return true;
        }
        if (visitor.stalledFor < Stalled || Now < visitor.retryDetourAt)
            return false;
        visitor.retryDetourAt = Now + 1;
        return TryStepAside(visitor);
    }

    bool TryStepAside(Visitor visitor)
    {
        var (here, goal) = (visitor.Position, visitor.destination);
        var way = (visitor.agent.NextCorner - here).Flat();
        var heading = way.Length() < 0.1f ? visitor.view.Node.WorldRotation.Yaw() : way.Yaw();
        foreach (var length in stepLengths)
        {
            foreach (var turn in stepTurns)
            {
                if (Snap(here + Geometry.Turn(heading + turn).Forward() * length, 0.3f) is not { } point
                    || !CanStepTo(visitor, point) || !Destination(visitor, point))
                    continue;
                visitor.resumeDestination = goal;
                visitor.detouring = true;
                visitor.detourUntil = Now + 4;
                return true;
            }
        }
        return false;
    }

    bool CanStepTo(Visitor visitor, Vector3 point)
    {
        var here = visitor.Position;
        if (Geometry.FlatDistance(here, point) < 0.5f || !Node.WalkMap.Straight(here, point, CasinoPatronView.Gait, out _)
            || !IsFree(point, visitor, 0) || !ClearStepPast(here, point, Player, MathF.Max(PlayerWalkingClearance, 0.75f)))
            return false;
        foreach (var other in visitors)
        {
            if (other != visitor && other.phase != Phase.Away
                && !ClearStepPast(here, point, other.Position, visitor.agent.Radius + other.agent.Radius + 0.12f))
                return false;
        }
        return true;
    }

    /// <summary>The step keeps its distance from something, or at least leads away from it.</summary>
    static bool ClearStepPast(Vector3 from, Vector3 to, Vector3 obstacle, float radius)
    {
        var (step, away) = ((to - from).Flat(), (from - obstacle).Flat());
        var leads = Vector3.Dot(step, away);
        if ((away + step).Length() < radius)
            return false;
        return away.Length() < radius ? leads >= 0 : (away + step * Math.Clamp(-leads / step.LengthSquared(), 0, 1)).Length() >= radius;
    }
}
