using System.Numerics;

namespace Tollaven;

/// <summary>
/// The crossings that a vehicle has reserved. It asks for the next ones early, gets either all of them or none, and stops before them
/// until it has them.
/// </summary>
public sealed class CrossingClaims(CarFront vehicle)
{
    const float StopsBefore = 0.6f; // metres kept to a crossing that the vehicle may not enter
    const float AsksBefore = 5; // metres in addition to the braking distance
    const float AskedTogether = 8; // metres; crossings that begin within this distance are reserved together
    const float RoomBeyond = 1.2f; // metres that have to be free behind a crossing
    const float ArrivesWithin = 2.5f; // seconds; others only go first if they reach the crossing within this time
    const double LosesPatience = 6;
    const float InsideBy = 0.5f; // metres; a vehicle that is this far inside a crossing doesn't have to ask

    readonly List<Crossing> held = new(8);
    double? waitsSince;

    /// <summary>The vehicle that may go first. Null unless this one has to wait for it.</summary>
    public CarFront? YieldsTo { get; private set; }
    /// <summary>After backing up to make room, the vehicle doesn't drive on before this time.</summary>
    public double restsUntil = double.MinValue;

    PathFollower Follower => vehicle.Follower;
    double Now => vehicle.Clock.Now;
    float Front => Follower.distanceTravelled + Follower.Length / 2;
    float Tail => Front - Follower.Length;
    /// <summary>Crossings beyond the vehicle's own stop are not reserved yet, or a parked tanker would block the street.</summary>
    float End => Follower.stop + Follower.Length / 2 - StopsBefore ?? float.MaxValue;
    /// <summary>True if the vehicle has waited long, and only because others keep coming.</summary>
    bool IsImpatient => Now > waitsSince + LosesPatience && vehicle is { Blocker: null, WaitsForPerson: false } &&
        YieldsTo is not { Follower.IsStanding: true };

    Right RightAt(Crossing crossing) => crossing.IsOnStreet || IsImpatient ? Right.Street : Follower.right;

    /// <summary>Gives up all crossings. Has to be called when the vehicle leaves the road or is moved elsewhere.</summary>
    public void Release()
    {
        foreach (var crossing in held)
            crossing.holders.Remove(vehicle);
        held.Clear();
    }

    internal void ReleasePassed()
    {
        YieldsTo = null;
        for (var i = held.Count - 1; i >= 0; i--)
        {
            if (held[i].to > Tail)
                continue;
            held[i].holders.Remove(vehicle);
            held.RemoveAt(i);
        }
    }

    internal void Ask(List<CarFront> vehicles)
    {
        if (Now < restsUntil)
        {
            Follower.StopAt(Follower.distanceTravelled);
            return;
        }
        ClaimUpTo(Front - InsideBy); // it may have been placed on a crossing
        if (Next() is { } first && first <= Front + Follower.BrakingDistance + AsksBefore)
        {
            foreach (var crossing in Follower.road!.crossings)
            {
                if (IsWanted(crossing) && crossing.from < first + AskedTogether && (YieldsTo = WhoGoesFirst(crossing, vehicles)) != null)
                {
                    if (Follower.IsStanding)
                        waitsSince ??= Now;
                    Follower.StopAt(first - StopsBefore - Follower.Length / 2);
                    return;
                }
            }
            ClaimUpTo(first + AskedTogether);
        }
        waitsSince = null;
    }

    /// <summary>Reserves the next crossings even if others have the right of way.</summary>
    internal void LetThrough()
    {
        ClaimUpTo((Next() ?? Front) + AskedTogether);
        // Vehicles on the other road that haven't entered these crossings yet have to ask for them again.
        foreach (var crossing in held)
        {
            foreach (var holder in crossing.other.holders.FindAll(holder => holder.Claims.Front < crossing.other.from))
                holder.Claims.Release();
        }
    }

    bool IsWanted(Crossing crossing) => crossing.to > Tail && crossing.from < End && !held.Contains(crossing);

    /// <summary>Where the next crossing begins that the vehicle still has to reserve.</summary>
    float? Next()
    {
        foreach (var crossing in Follower.road!.crossings)
        {
            if (IsWanted(crossing))
                return crossing.from;
        }
        return null;
    }

    void ClaimUpTo(float distance)
    {
        foreach (var crossing in Follower.road!.crossings)
        {
            if (crossing.from >= distance || !IsWanted(crossing))
                continue;
            crossing.holders.Add(vehicle);
            held.Add(crossing);
        }
    }

    CarFront? WhoGoesFirst(Crossing crossing, List<CarFront> vehicles)
    {
        if (crossing.other.holders is [var holder, ..])
            return holder;
        foreach (var other in vehicles)
        {
            if (other == vehicle)
                continue;
            // A vehicle must not jump a queue, nor enter a crossing that it couldn't leave again.
            if (other.Claims.YieldsTo != null && IsOnTheWay(other.Follower, Front + Follower.Length / 2, crossing.from)
                || other.Follower.IsStanding && IsOnTheWay(other.Follower, crossing.from, crossing.to + Follower.Length + RoomBeyond)
                || ComesFirst(other.Claims, crossing))
                return other;
        }
        return null;
    }

    /// <summary>True if this vehicle would touch the other one while its front moves between these distances.</summary>
    bool IsOnTheWay(PathFollower other, float from, float to)
    {
        if (Vector2.Distance(other.Footprint.Middle, Follower.Footprint.Middle) > to - Follower.distanceTravelled + other.Length)
            return false;
        for (var at = from; at <= to; at++)
        {
            if (Follower.FootprintAt(at - Follower.Length / 2).Meets(other.Footprint))
                return true;
        }
        return false;
    }

    bool ComesFirst(CrossingClaims other, Crossing mine)
    {
        var (theirs, distance) = (mine.other, mine.other.from - other.Front);
        if (other.Follower.road != theirs.road || distance < 0 || theirs.from >= other.End ||
            distance > (other.IsImpatient ? AskedTogether : ArrivesWithin * other.Follower.Pace))
            return false;
        return other.RightAt(theirs) < RightAt(mine) || other.RightAt(theirs) == RightAt(mine) && other.waitsSince < (waitsSince ?? Now);
    }
}
