using System.Numerics;

namespace Tollaven;

/// <summary>
/// The crossings that one vehicle holds. It asks for the next ones in time, gets all of them or none, and waits before them until then.
/// </summary>
public sealed class CrossingClaims(CarFront vehicle)
{
    const float StopsBefore = 0.6f; // a crossing it may not enter
    const float AsksBefore = 5; // more than it takes to brake
    const float AskedTogether = 8; // crossings that begin so near to each other
    const float RoomBeyond = 1.2f;
    const float ComesSoon = 2.5f; // seconds
    const double LosesPatience = 6;
    const float Inside = 0.5f; // so far over a crossing's edge, it is too late to ask

    readonly List<Crossing> held = new(8);
    double? waitsSince;

    /// <summary>Whose turn it is instead.</summary>
    public CarFront? Denier { get; private set; }
    /// <summary>The vehicle has made room, and stands until then.</summary>
    public double restsUntil = double.MinValue;

    PathFollower Follower => vehicle.Follower;
    double Now => vehicle.Clock.Now;
    float Front => Follower.distanceTravelled + Follower.Length / 2;
    float Tail => Front - Follower.Length;
    /// <summary>What lies beyond its own stop is for later, or a parked tanker would close the street.</summary>
    float End => Follower.stop + Follower.Length / 2 - StopsBefore ?? float.MaxValue;
    /// <summary>The vehicle has waited long, and only for those who keep coming.</summary>
    bool IsImpatient => Now > waitsSince + LosesPatience && vehicle is { Blocker: null, WaitsForPerson: false } &&
        Denier is not { Follower.IsStanding: true };

    Right RightAt(Crossing crossing) => crossing.IsOnStreet || IsImpatient ? Right.Street : Follower.right;

    /// <summary>The vehicle leaves the road, or is put elsewhere on it.</summary>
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
        ClaimUpTo(Front - Inside); // it was put there, or begins on it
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

    /// <summary>The vehicle gets what it waits for, whatever the rights.</summary>
    internal void LetThrough()
    {
        ClaimUpTo((Next() ?? Front) + AskedTogether);
        // Who holds the other side and has not entered yet must ask again.
        foreach (var crossing in held)
        {
            foreach (var holder in crossing.other.holders.FindAll(holder => holder.Claims.Front < crossing.other.from))
                holder.Claims.Release();
        }
    }

    bool IsWanted(Crossing crossing) => crossing.to > Tail && crossing.from < End && !held.Contains(crossing);

    /// <summary>Where the first crossing begins that it still needs.</summary>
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
            // Nobody jumps the queue, and nobody drives onto a crossing that he could not leave again.
            if (other.Claims.Denier != null && IsOnTheWay(other.Follower, Front + Follower.Length / 2, crossing.from)
                || other.Follower.IsStanding && IsOnTheWay(other.Follower, crossing.from, crossing.to + Follower.Length + RoomBeyond)
                || ComesFirst(other.Claims, crossing))
                return other;
        }
        return null;
    }

    /// <summary>The vehicle would touch the other while its nose goes from here to there.</summary>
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
