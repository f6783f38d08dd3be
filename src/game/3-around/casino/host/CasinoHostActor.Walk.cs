using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

// How the owner walks to the player, and ahead of them to the casino. Each walk cancels the one before.
public sealed partial class CasinoHostActor
{
    const float ArriveDistance = 0.07f;
    const float EscortWaitDistance = 9, EscortResumeDistance = 6;
    const float GoalReach = 0.7f; // metres from a destination to the nearest ground where he can stand
    const float MostStall = 6; // seconds
    const float MostPathDistance = 3, LeastLead = 0.5f; // metres; a player this near to his path and this far along it is ahead of him

    sealed record Escort(Node Follower, CasinoDoor? Door);

    Escort? escort;
    int movementVersion;
    bool escortWaiting;

    public bool IsMovingToDestination { get; private set; }
    /// <summary>True if the owner found no path on his last walk, or took far too long.</summary>
    public bool MovementFailed { get; private set; }
    public bool ArrivedAtEscortDestination { get; private set; }

    public IEnumerator<Wait> Approach(Vector3 destination) => FollowRoute(destination, null);

    /// <summary>Walks ahead of the follower, and waits whenever they fall behind.</summary>
    public IEnumerator<Wait> LeadTo(Vector3 destination, Node follower, CasinoDoor? destinationDoor) =>
        FollowRoute(destination, new(follower, destinationDoor));

    public void CancelMovement()
    {
        movementVersion++;
        ArrivedAtEscortDestination = MovementFailed = false;
        Halt();
    }

    IEnumerator<Wait> FollowRoute(Vector3 destination, Escort? leads)
    {
        CancelMovement();
        var version = movementVersion;
        if (!CanGoOn(version))
            yield break;
        invitation.PutAway();
        (IsMovingToDestination, escort) = (true, leads);
        try
        {
            MovementFailed = !Walker.Map.Nearest(destination, Walker.Gait, GoalReach, out var end) ||
                MathF.Abs(end.Y - destination.Y) > 0.5f || Walker.GoTo(end) != Route.Complete;
            var budget = MathF.Max(8, Walker.DistanceLeft / WalkSpeed * 2.4f + 6); // seconds, with room for detours
            var (stalledFor, stood) = (0f, true);
            while (!MovementFailed && !Walker.HasArrived)
            {
                escortWaiting = ShouldWaitForEscortPlayer();
                var stands = escortWaiting || Walker.GivesWay;
                if (stands)
                    Walker.Stop();
                else
                {
                    if (stood)
                        Walker.Resume();
                    budget -= Clock.Delta;
                    stalledFor = Walker.Velocity.Length() < 0.1f ? stalledFor + Clock.Delta : 0;
                }
                stood = stands;
                yield return Wait.Frame;
                if (!CanGoOn(version))
                    yield break;
                MovementFailed = budget <= 0 || stalledFor >= MostStall || Walker.HasArrived && Walker.Route != Route.Complete;
            }
            ArrivedAtEscortDestination = leads != null && !MovementFailed;
        }
        finally
        {
            if (version == movementVersion)
                Halt();
        }
    }

    bool CanGoOn(int version) =>
        version == movementVersion && IsLive && !PlayerVisit.IsTravelling && Walker.Map == CasinoHostNavigation.Map;

    void Halt()
    {
        IsMovingToDestination = false;
        escort = null;
        escortWaiting = false;
        Walker.Forget();
    }

    /// <summary>True if the owner has to wait for the player to catch up. He never waits where he would hold up a car.</summary>
    bool ShouldWaitForEscortPlayer() => escort?.Follower.WorldPosition is { } player &&
        Geometry.FlatDistance(Node.WorldPosition, player) > (escortWaiting ? EscortResumeDistance : EscortWaitDistance) &&
        !IsEscortPlayerAhead(player) && !traffic.HoldsUpACar;

    /// <summary>True if the player is at the door, or close to a part of the path that the owner still has to walk.</summary>
    bool IsEscortPlayerAhead(Vector3 player)
    {
        if (CasinoIntroRoute.AtDoor(escort!.Door, player))
            return true;
        var from = Node.WorldPosition;
        var walked = 0f;
        var nearest = float.MaxValue;
        var along = 0f;
        foreach (var corner in Walker.CornersAhead)
        {
            var way = (corner - from).Flat();
            var share = Math.Clamp(Vector3.Dot(player - from, way) / MathF.Max(way.LengthSquared(), 1e-6f), 0, 1);
            var point = Vector3.Lerp(from, corner, share);
            var far = Geometry.FlatDistance(point, player);
            if (far < nearest && MathF.Abs(point.Y - player.Y) <= CasinoIntroRoute.SameFloor)
                (nearest, along) = (far, walked + share * way.Length());
            (from, walked) = (corner, walked + way.Length());
        }
        return nearest <= MostPathDistance && along >= LeastLead;
    }
}
