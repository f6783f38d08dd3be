/*
 * Runs on two timers. Ten times a second Look clears each driving vehicle's limits, lets it look
 * ahead and has it ask for the crossings it comes near; a claim lasts until the tail is past.
 * Twice a second Untangle follows who holds whom, opens circles and frees what has stood too long.
 * Both need the Turn that Add makes for a vehicle. A claim stands in two lists, the crossing's
 * holders and the Turn's claims, and they must change together, or a crossing stays shut for the
 * other road.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Keeps vehicles apart. Each brakes for what is ahead; where roads meet, one is let through at a time; and should they still wait for
/// each other in a circle, the circle is opened.
/// </summary>
public sealed class TrafficRules : Component
{
    const double LookEvery = 0.1, UntangleEvery = 0.5;
    const float StopsBefore = 0.6f; // a crossing it may not enter
    const float AsksBefore = 5; // more than it takes to brake
    const float AskedTogether = 8; // crossings that begin so near to each other
    const float RoomBeyond = 1.2f;
    const float ComesSoon = 2.5f; // seconds
    const double LosesPatience = 6;
    const double CircleTime = 1.5, StuckTime = 30, PassTime = 6;
    const float BacksUp = 4;
    const double MeetsAgain = 15;

    readonly List<CarFront> vehicles = [];
    readonly Dictionary<CarFront, Turn> turns = [];

    /// <summary>What the rules remember of one vehicle.</summary>
    sealed class Turn
    {
        public readonly List<Crossing> claims = [];
        public PathFollower? denier;
        public bool denied;
        /// <summary>
        /// Below zero a time isn't running. restsUntil starts so low that adding MeetsAgain still
        /// leaves it in the past.
        /// </summary>
        public double waitsSince = -1, stoodSince = -1, circledSince = -1, restsUntil = double.MinValue;
        public int mark;
    }

    public IReadOnlyList<CarFront> Vehicles => vehicles;
    /// <summary>How many circles had to be opened so far, and the longest time a vehicle stood without need.</summary>
    public int Circles { get; private set; }
    public double LongestWait { get; private set; }

    protected override void Started()
    {
        Node.Every(LookEvery, Look);
        Node.Every(UntangleEvery, Untangle);
    }

    public void Add(CarFront vehicle)
    {
        vehicles.Add(vehicle);
        turns.Add(vehicle, new());
    }

    public void Remove(CarFront vehicle)
    {
        vehicles.Remove(vehicle);
        if (turns.Remove(vehicle, out var turn))
            Release(vehicle.Follower, turn);
    }

    /// <summary>Changes to another road, or was put elsewhere: what it held is free.</summary>
    public void Forget(CarFront vehicle) => Release(vehicle.Follower, turns[vehicle]);

    static void Release(PathFollower follower, Turn turn)
    {
        foreach (var claim in turn.claims)
            claim.holders.Remove(follower);
        turn.claims.Clear();
    }

    void Look()
    {
        // The order of the list matters: when two could be let through in the same look, the
        // earlier one claims and the later one finds a holder.
        foreach (var vehicle in vehicles)
        {
            var (follower, turn) = (vehicle.Follower, turns[vehicle]);
            LeaveCrossings(follower, turn);
            (turn.denied, turn.denier) = (false, null);
            if (!follower.IsDriving || follower.IsBacking)
                continue;
            // StopAt can only bring the line nearer, so the last look's line has to go first, or
            // the vehicle would keep waiting at a crossing that is free by now.
            follower.Free();
            vehicle.Look(vehicles, StationGround.Map.People);
            if (Clock.Now < turn.restsUntil)
                follower.StopAt(follower.distanceTravelled);
            else
                AskForCrossings(vehicle, turn);
        }
    }

    static void LeaveCrossings(PathFollower follower, Turn turn)
    {
        var tail = follower.distanceTravelled - follower.Length / 2;
        for (var i = turn.claims.Count - 1; i >= 0; i--)
        {
            if (turn.claims[i].to > tail)
                continue;
            turn.claims[i].holders.Remove(follower);
            turn.claims.RemoveAt(i);
        }
    }

    void AskForCrossings(CarFront vehicle, Turn turn)
    {
        var follower = vehicle.Follower;
        var front = follower.distanceTravelled + follower.Length / 2;
        var tail = front - follower.Length;
        // Metres it takes to brake softly: at 8 m/s that is 64 / 4.4 = 14.5, so it asks from 19.5
        // m before the crossing.
        var braking = follower.Pace * follower.Pace / (2 * PathFollower.SoftBrake);
        // What lies beyond its own stop is for later, or a parked tanker would close the street.
        var end = follower.stop + follower.Length / 2 - StopsBefore ?? float.MaxValue;

        // The first pass claims without asking what the vehicle already stands on, and finds where
        // the nearest other crossing begins.
        var first = float.MaxValue;
        foreach (var crossing in follower.road!.crossings)
        {
            if (crossing.to <= tail || crossing.from >= end || turn.claims.Contains(crossing))
                continue;
            if (crossing.from < front - 0.5f)
                Claim(crossing); // it was put there, or begins on it
            else
                first = MathF.Min(first, crossing.from);
        }
        if (first > front + braking + AsksBefore)
        {
            turn.waitsSince = -1;
            return;
        }

        // The second pass is all or nothing. With first at 20 it asks for what begins from 20 up
        // to 28, and one refusal leaves the whole group unclaimed, so it waits before the first
        // crossing and not between two.
        foreach (var crossing in follower.road.crossings)
        {
            if (crossing.from < first || crossing.from >= MathF.Min(first + AskedTogether, end) || turn.claims.Contains(crossing))
                continue;
            if (IsFree(crossing, vehicle, turn, out turn.denier))
                continue;
            turn.denied = true;
            if (turn.waitsSince < 0 && follower.IsStanding)
                turn.waitsSince = Clock.Now;
            // Limits are for the vehicle's middle, so half its length comes off too: first at 30
            // and a length of 4 give 27.4.
            follower.StopAt(first - StopsBefore - follower.Length / 2);
            return;
        }
        ClaimFrom(first);
        turn.waitsSince = -1;

        void ClaimFrom(float begin)
        {
            foreach (var crossing in follower.road.crossings)
            {
                if (crossing.from >= begin && crossing.from < MathF.Min(begin + AskedTogether, end) && !turn.claims.Contains(crossing))
                    Claim(crossing);
            }
        }

        void Claim(Crossing crossing)
        {
            crossing.holders.Add(follower);
            turn.claims.Add(crossing);
        }
    }

    /// <summary>
    /// Free means that nobody on the other road holds it, nobody standing blocks the way across and
    /// nobody moving goes first. Whoever prevents it comes back as holder, which HeldBy later
    /// follows as the denier.
    /// </summary>
    bool IsFree(Crossing crossing, CarFront vehicle, Turn turn, out PathFollower? holder)
    {
        holder = crossing.other.holders.Count > 0 ? crossing.other.holders[0] : null;
        if (holder != null)
            return false;
        var follower = vehicle.Follower;
        foreach (var other in vehicles)
        {
            if (other == vehicle)
                continue;
            if (other.Follower.IsStanding ? StandsInWay(other.Follower) : ComesFirst(other.Follower, turns[other]))
            {
                holder = other.Follower;
                return false;
            }
        }
        return true;

        bool StandsInWay(PathFollower other)
        {
            var print = other.Print;
            // The front must get this far for the tail to clear the crossing with room to spare:
            // to at 24 and a length of 4 give 29.2.
            var end = crossing.to + follower.Length + RoomBeyond;
            if (Vector2.Distance(print.Middle, follower.Print.Middle) > end - follower.distanceTravelled + other.Length)
                return false;
            for (var at = crossing.from; at <= end; at += 1)
            {
                if (follower.PrintAt(at - follower.Length / 2).Meets(print))
                    return true;
            }
            return false;
        }

        bool ComesFirst(PathFollower other, Turn its)
        {
            if (other.road != crossing.other.road)
                return false;
            // Metres from its front to the crossing; at 8 m/s it counts from 20 m on. One that
            // will stop before the crossing doesn't count, and without a stop that comparison is
            // false.
            var way = crossing.other.from - other.distanceTravelled - other.Length / 2;
            if (way < 0 || way > ComesSoon * other.Pace || other.stop + other.Length / 2 <= crossing.other.from)
                return false;
            var (mine, theirs) = (RightOf(follower, turn), RightOf(other, its));
            // The lower value of Right goes first. Between equals the other one wins only if it
            // has waited, and for longer.
            return theirs < mine || theirs == mine && its.waitsSince >= 0 && its.waitsSince < (turn.waitsSince < 0 ? Clock.Now : turn.waitsSince);
        }
    }

    /// <summary>
    /// After six seconds of waiting even Entering counts as Street, so a stream of cars that
    /// haven't had to wait no longer goes first.
    /// </summary>
    Right RightOf(PathFollower follower, Turn turn) =>
        turn.waitsSince >= 0 && Clock.Now > turn.waitsSince + LosesPatience ? Right.Street : follower.right;

    // who waits for whom

    CarFront? HeldBy(CarFront vehicle)
    {
        // Whoever waits for a person is held by no vehicle, so the chain ends there. A blocker
        // counts before a refused crossing.
        var holder = vehicle.WaitsForPerson ? null : vehicle.Blocker ?? turns[vehicle].denier;
        return holder == null ? null : vehicles.Find(other => other.Follower == holder);
    }

    void Untangle()
    {
        foreach (var vehicle in vehicles)
        {
            var (follower, turn) = (vehicle.Follower, turns[vehicle]);
            turn.mark = 0;
            if (!follower.IsStanding || !follower.IsDriving || follower.IsBacking || vehicle.WaitsForPerson)
                turn.stoodSince = -1;
            else if (turn.stoodSince < 0)
                turn.stoodSince = Clock.Now;
        }
        for (var i = 0; i < vehicles.Count; i++)
        {
            var circle = CircleFrom(vehicles[i], i + 1);
            if (circle != null)
                Open(circle);
        }
        foreach (var vehicle in vehicles)
            FreeStuck(vehicle, turns[vehicle]);
    }

    /// <summary>Follows who holds whom. Each vehicle is held by one at most, so a circle is met again at its first member.</summary>
    List<CarFront>? CircleFrom(CarFront start, int mark)
    {
        for (var at = start; at != null && turns[at].stoodSince >= 0; at = HeldBy(at))
        {
            var turn = turns[at];
            // An earlier start came this way already, so a circle further on has been found by
            // then.
            if (turn.mark != 0 && turn.mark != mark)
                return null;
            if (turn.mark == 0)
            {
                turn.mark = mark;
                continue;
            }
            // If A waits for B while B and C wait for each other, the walk from A meets B again
            // and gives B and C, without A.
            List<CarFront> circle = [at];
            for (var next = HeldBy(at)!; next != at; next = HeldBy(next)!)
                circle.Add(next);
            return circle;
        }
        return null;
    }

    /// <summary>
    /// Acts once every member has been in the circle for CircleTime, and tries three ways in turn:
    /// let a refused member onto its crossing, have one back up, or let one pass whoever holds it.
    /// </summary>
    void Open(List<CarFront> circle)
    {
        foreach (var member in circle)
        {
            if (turns[member].circledSince < turns[member].stoodSince)
                turns[member].circledSince = Clock.Now;
        }
        if (circle.Exists(member => Clock.Now < turns[member].circledSince + CircleTime))
            return;
        Circles++;
        if (circle.Find(member => member.Blocker == null && turns[member].denied) is { } waiting)
            LetThrough(waiting);
        // Backing up helped nobody if they meet again right after.
        else if (!circle.Exists(member => Clock.Now < turns[member].restsUntil + MeetsAgain) && circle.Find(HasRoomBehind) is { } last)
        {
            // It is about to back away, and claims it kept would go on holding up the others.
            Release(last.Follower, turns[last]);
            last.Follower.BackTo(MathF.Max(last.Follower.distanceTravelled - BacksUp, last.Follower.Length));
            // Backing 4 m at 1.5 m/s takes about 2.7 seconds, and then it rests for 2 more. The
            // 1.5 has to match BackingPace in PathFollower.
            turns[last].restsUntil = Clock.Now + 2 + BacksUp / 1.5;
        }
        else
            DriveThrough(Unwatched(circle));
        // Starts the time anew, so this attempt gets CircleTime to work before the next one.
        foreach (var member in circle)
            turns[member].circledSince = -1;
    }

    /// <summary>
    /// Claims the crossings just ahead without asking. AskForCrossings skips what is claimed, so
    /// from the next look on they don't stop the vehicle, even if the other road holds them too.
    /// </summary>
    void LetThrough(CarFront waiting)
    {
        var (follower, turn) = (waiting.Follower, turns[waiting]);
        var front = follower.distanceTravelled + follower.Length / 2;
        foreach (var crossing in follower.road!.crossings)
        {
            if (crossing.from < front - 0.5f || crossing.from > front + AskedTogether || turn.claims.Contains(crossing))
                continue;
            crossing.holders.Add(follower);
            turn.claims.Add(crossing);
        }
    }

    /// <summary>
    /// Refuses vehicles over 6 m and those too near the road's beginning: a 5 m car must be 9 m
    /// along. Then it tries the print 1.5, 2.5, 3.5 and 4.5 m further back against vehicles and
    /// people.
    /// </summary>
    bool HasRoomBehind(CarFront vehicle)
    {
        var follower = vehicle.Follower;
        if (follower.Length > 6 || follower.distanceTravelled < follower.Length + BacksUp)
            return false;
        for (var back = 1f; back <= BacksUp; back++)
        {
            var print = follower.PrintAt(follower.distanceTravelled - back - 0.5f);
            if (vehicles.Exists(other => other != vehicle && other.Follower.Print.Meets(print)) ||
                StationGround.Map.People.Exists(person => print.DistanceTo(person.Place) < person.Radius + 0.3f))
                return false;
        }
        return true;
    }

    /// <summary>The one whose trick nobody sees, or is farthest away.</summary>
    CarFront Unwatched(List<CarFront> circle)
    {
        var camera = App.Look.Camera;
        return circle.Find(member => !camera.Sees(Box.Around(member.Node.WorldPosition, new(5, 4, 5))))
            ?? circle.MaxBy(member => Vector3.DistanceSquared(member.Node.WorldPosition, camera.Place))!;
    }

    void DriveThrough(CarFront vehicle)
    {
        vehicle.passes = HeldBy(vehicle)?.Follower;
        vehicle.passesUntil = Clock.Now + PassTime;
    }

    /// <summary>Nobody it waits for is in service or waits for a person: it would stand there for ever.</summary>
    void FreeStuck(CarFront vehicle, Turn turn)
    {
        if (turn.stoodSince < 0 || LeadsToService(vehicle))
            return;
        LongestWait = Math.Max(LongestWait, Clock.Now - turn.stoodSince);
        if (Clock.Now < turn.stoodSince + StuckTime)
            return;
        // Counts here as well, though the vehicle needn't be part of a circle. stoodSince keeps
        // running, so the next Untangle tries again if it still stands.
        Circles++;
        if (vehicle.Blocker == null)
            LetThrough(vehicle);
        else
            DriveThrough(vehicle);
    }

    bool LeadsToService(CarFront vehicle)
    {
        var at = HeldBy(vehicle);
        // The chain may run into a circle that leaves out its start, so the number of vehicles
        // limits the steps.
        for (var steps = 0; at != null && steps < vehicles.Count; steps++, at = HeldBy(at))
        {
            if (!at.Follower.IsDriving || at.WaitsForPerson)
                return true;
        }
        return false;
    }
}
