using System.Numerics;

namespace Tollaven;

/// <summary>
/// The crossings that a vehicle has reserved. It asks for the next ones early, gets either all of them or none, and stops before them
/// until it has them.
/// </summary>
public sealed class CrossingClaims(CarFront vehicle)
{
    const float StopsBefore = 0.6f; // metres to a crossing that it may not enter
    const float AsksBefore = 5; // metres in addition to the braking distance
    const float AskedTogether = 8; // metres; crossings that begin within this distance are reserved together
    const float RoomBeyond = 1.2f; // metres that have to be free behind a crossing
    const float ComesSoon = 2.5f; // seconds
    const double LosesPatience = 6;
    const float InsideBy = 0.5f; // metres; a vehicle that is this far inside a crossing doesn't have to ask

    readonly List<Crossing> held = new(8);
    double? waitsSince;

    /// <summary>The vehicle that goes first. Null unless this one has to wait.</summary>
    public CarFront? Denier { get; private set; }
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
        Denier is not { Follower.IsStanding: true };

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
        Denier = null;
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
        if (Next() is { } first && first <= Front + Follower.BrakingWay + AsksBefore)
        {
            foreach (var crossing in Follower.road!.crossings)
            {
                if (IsWanted(crossing) && crossing.from < first + AskedTogether && (Denier = WhoDenies(crossing, vehicles)) != null)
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
        // Vehicles that have reserved the other road's side but haven't entered it have to ask again.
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

    CarFront? WhoDenies(Crossing crossing, List<CarFront> vehicles)
    {
        if (crossing.other.holders is [var holder, ..])
            return holder;
        foreach (var other in vehicles)
        {
            if (other == vehicle)
                continue;
            // A vehicle must not jump a queue, nor enter a crossing that it couldn't leave again.
            if (other.Claims.Denier != null && IsOnTheWay(other.Follower, Front + Follower.Length / 2, crossing.from)
                || other.Follower.IsStanding && IsOnTheWay(other.Follower, crossing.from, crossing.to + Follower.Length + RoomBeyond)
                || ComesFirst(other.Claims, crossing))
                return other;
        }
        return null;
    }

    /// <summary>True if this vehicle would touch the other one while its front moves between these distances.</summary>
    bool IsOnTheWay(PathFollower other, float from, float to)
    {
        if (Vector2.Distance(other.Print.Middle, Follower.Print.Middle) > to - Follower.distanceTravelled + other.Length)
            return false;
        for (var at = from; at <= to; at++)
        {
            if (Follower.PrintAt(at - Follower.Length / 2).Meets(other.Print))
                return true;
        }
        return false;
    }

    bool ComesFirst(CrossingClaims other, Crossing mine)
    {
        var (its, way) = (mine.other, mine.other.from - other.Front);
        if (other.Follower.road != its.road || way < 0 || its.from >= other.End ||
            way > (other.IsImpatient ? AskedTogether : ComesSoon * other.Follower.Pace))
            return false;
        return other.RightAt(its) < RightAt(mine) || other.RightAt(its) == RightAt(mine) && other.waitsSince < (waitsSince ?? Now);
    }
}
