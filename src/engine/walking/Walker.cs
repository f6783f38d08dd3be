using System.Numerics;
using System.Runtime.InteropServices;

namespace Tollaven.Engine;

/// <summary>Takes its node where it is told to go, around furniture and people, and never off the map.</summary>
public sealed class Walker(Gait gait) : Presence(gait.Radius)
{
    const float Foresight = 1.2f; // seconds in which a meeting matters
    const float Sight = 3.5f; // metres in which others are seen
    const float Shoulder = 0.85f; // two who pass each other turn a little aside
    const float WrongSide = 0.1f; // what it costs to pass somebody on his right
    const float DriftApart = 0.5f; // metres a second
    const float Progress = 0.1f;
    const float HoldsUp = 0.25f; // metres of air between a walker and the thing that he stops for, at most
    const float Braking = 3; // metres a second, each second
    const float CutsCorner = 0.45f, CutsCornerInACrowd = 1.2f;
    const float WaitsWithin = 0.85f; // of a goal on which the player stands
    const float SidewaysFrom = 45, SidewaysTo = 100; // degrees off his heading, between which he slows down to turn first
    const double AsksEvery = 0.3; // at most, while he brushes against something
    const double Patience = 0.75; // who waits behind somebody going his way takes it easier
    const double AskAnew = 1, PassThrough = 3, PassingTime = 2; // seconds

    static readonly float[] turns = [0, 15, -15, 30, -30, 50, -50, 75, -75, 100, -100]; // to the right first
    static readonly float[] paces = [1, 0.6f, 0.25f];

    readonly List<Vector3> corners = [];
    Vector3 goal, heldUpAt, progressedAt;
    int next, version;
    float nearest;
    double progressed, passing, asked;
    bool stopped, queues, blocked, detours, dodges, waits;
    Vector3 wish;

    public Gait Gait => gait;
    public float Speed { get; set; } = 2.3f;
    public float Acceleration { get; set; } = 8;
    /// <summary>So near the goal counts as there.</summary>
    public float StoppingDistance { get; set; } = 0.1f;
    /// <summary>Looks where it goes, turning by so many degrees a second; 0 leaves the turning to others.</summary>
    public float TurnSpeed { get; set; } = 540;
    /// <summary>Stands still to let something pass. That doesn't count as being stuck.</summary>
    public bool GivesWay { get; set; }
    /// <summary>Whoever has less makes way.</summary>
    public int Priority { get; set; }

    public Route Route { get; private set; }
    public bool HasGoal { get; private set; }
    /// <summary>Stands at the goal, or as near to it as any way leads.</summary>
    public bool HasArrived { get; private set; }
    public Vector3 NextCorner => next < corners.Count ? corners[next] : Place;
    public ReadOnlySpan<Vector3> CornersAhead => CollectionsMarshal.AsSpan(corners)[next..];
    /// <summary>Metres still to walk.</summary>
    public float Rest { get; private set; }
    /// <summary>How long it has come no nearer, though it would like to.</summary>
    public double Stuck => HasGoal && !HasArrived && !stopped ? Clock.Now - progressed : 0;

    /// <summary>Sets out. Asking again for the same goal costs nothing.</summary>
    public Route GoTo(Vector3 point)
    {
        if (HasGoal && Vector3.DistanceSquared(point, goal) < 0.0001f)
            return Route;
        goal = point;
        HasGoal = true;
        HasArrived = false;
        Ask();
        progressed = Clock.Now;
        return Route;
    }

    /// <summary>Stands still until it is resumed or sent elsewhere.</summary>
    public void Stop()
    {
        stopped = true;
        Velocity = default;
    }

    public void Resume()
    {
        stopped = false;
        progressed = Clock.Now;
    }

    /// <summary>Has nowhere to go any more.</summary>
    public void Forget()
    {
        HasGoal = false;
        HasArrived = false;
        Route = Route.None;
        Rest = 0;
        corners.Clear();
        next = 0;
    }

    /// <summary>Puts it somewhere else at once.</summary>
    public void PlaceAt(Vector3 point, float? yaw = null)
    {
        Node.WorldPosition = Place = point;
        if (yaw is { } heading)
            Node.WorldRotation = Geometry.Turn(heading);
        Velocity = default;
        Forget();
    }

    void Ask(bool aroundPeople = false)
    {
        Place = Node.WorldPosition;
        Route = Map.Path(Place, goal, gait, corners, aroundPeople ? this : null);
        next = 0;
        version = Map.Version;
        asked = Clock.Now;
        Measure();
        nearest = Rest;
    }

    void Measure()
    {
        Rest = 0;
        var from = Place;
        for (var i = next; i < corners.Count; i++)
        {
            Rest += Geometry.FlatDistance(from, corners[i]);
            from = corners[i];
        }
    }

    protected override void Update()
    {
        var delta = Clock.Delta;
        if (delta <= 0)
            return;
        Place = Node.WorldPosition; // whoever moved the node meant it
        if (version != Map.Version)
            LookAgain();
        wish = HasGoal && !stopped && !GivesWay && Route != Route.None ? Wish() : default;
        queues = blocked = false;
        var aim = wish == default ? wish : Steer();
        dodges = aim != wish;
        if (TurnSpeed > 0 && aim != default)
            aim *= Turn(aim, delta);
        var change = (aim - Velocity).Flat();
        var most = Acceleration * delta;
        var velocity = change.Length() <= most ? aim : Velocity + Vector3.Normalize(change) * most;

        var from = Place;
        // Swung wide or pushed aside, he has a wall between himself and his next corner.
        if ((!Walk(velocity * delta) || dodges) && wish != default && Clock.Now > asked + AsksEvery
            && !Map.Straight(Place, NextCorner, gait, out _))
        {
            Node.WorldPosition = Place;
            var shortest = nearest;
            Ask();
            nearest = MathF.Min(nearest, shortest); // or a walker who tries one way after the other would never count as stuck
        }
        if (Clock.Now >= passing)
            MakeRoom(delta);
        Velocity = (Place - from).Flat() / delta;
        Node.WorldPosition = Place;
        Measure();
        Hurry();
    }

    /// <summary>Straight for the next corner, slower towards the goal.</summary>
    Vector3 Wish()
    {
        var cuts = dodges ? CutsCornerInACrowd : CutsCorner;
        while (next < corners.Count - 1 &&
            (Geometry.FlatDistance(Place, corners[next]) < 0.1f
                || Geometry.FlatDistance(Place, corners[next]) < cuts && Map.Straight(Place, corners[next + 1], gait, out _)))
            next++;
        var way = (NextCorner - Place).Flat();
        var far = way.Length();
        var isLast = next >= corners.Count - 1;
        // Once there, it takes a push to make him walk again.
        HasArrived = isLast && far <= StoppingDistance + (HasArrived ? 0.25f : 0.01f);
        waits = !HasArrived && isLast && far < WaitsWithin && IsGoalTaken();
        if (HasArrived || waits || far < 1e-4f)
            return default;
        var speed = isLast ? MathF.Min(Speed, MathF.Sqrt(2 * Braking * MathF.Max(far - StoppingDistance, 0)) + 0.1f) : Speed;
        return way / far * speed;
    }

    /// <summary>Somebody who makes way for nobody stands at the goal.</summary>
    bool IsGoalTaken()
    {
        foreach (var other in Map.People)
        {
            if (other is not Walker && !other.IsClutter && Covers(other, goal))
                return true;
        }
        return false;
    }

    bool Covers(Presence other, Vector3 point) => Geometry.FlatDistance(other.Place, point) < (Radius + other.Radius) * Shoulder;

    /// <summary>Somebody near, as seen from here.</summary>
    readonly record struct Neighbour(Vector2 To, Vector2 Velocity, float Near, bool MakesWay, bool ComesTowards);

    /// <summary>Of some ways to go on, takes the one that is nearest to its wish and meets nobody soon.</summary>
    Vector3 Steer()
    {
        Span<Neighbour> near = stackalloc Neighbour[16];
        near = near[..LookAround(near)];
        if (Soonest(near, wish) >= Foresight)
            return wish;

        var (best, least) = (Vector3.Zero, Cost(near, default, wish) + 0.3f);
        foreach (var turn in turns)
        {
            var way = Vector3.Transform(wish, Geometry.Turn(turn));
            foreach (var pace in paces)
            {
                var cost = Cost(near, way * pace, wish) + (turn < 0 ? 0.15f : 0);
                if (cost < least && Map.Straight(Place, Place + way * pace * 0.3f, gait, out _))
                    (best, least) = (way * pace, cost);
            }
        }
        return best;
    }

    int LookAround(Span<Neighbour> near)
    {
        var count = 0;
        foreach (var other in Map.People)
        {
            var to = new Vector2(other.Place.X - Place.X, other.Place.Z - Place.Z);
            if (other == this || to.LengthSquared() > Sight * Sight || count == near.Length)
                continue;
            // Of the things that lie about, he squeezes only past those that held him up.
            if (Clock.Now < passing && (!other.IsClutter || Geometry.FlatDistance(other.Place, heldUpAt) < Radius + other.Radius + HoldsUp))
                continue;
            var walker = other as Walker;
            // Rather in a heap of things than never there.
            if (walker != null && walker.Priority < Priority || other.IsClutter && (Covers(other, goal) || Covers(other, Place)))
                continue;
            if (to.Length() < 1.2f && Vector2.Dot(to, new(wish.X, wish.Z)) > to.Length() * wish.Length() * 0.7f)
            {
                queues |= walker != null && Vector3.Dot(walker.wish, wish) > 0;
                // Of two who stand in each other's way, the later one goes round.
                blocked |= walker == null || walker.wish == default || walker.Velocity.Length() < 0.2f && walker.Node.Id < Node.Id;
            }
            var velocity = new Vector2(other.Velocity.X, other.Velocity.Z);
            near[count++] = new(to, velocity, (Radius + other.Radius) * Shoulder,
                walker != null && walker.Priority == Priority && velocity.LengthSquared() > 0.04f,
                walker != null && Vector3.Dot(walker.wish, wish) < 0);
        }
        return count;
    }

    float Cost(ReadOnlySpan<Neighbour> near, Vector3 velocity, Vector3 wish)
    {
        var cost = Vector3.Distance(velocity, wish) / Speed + 0.8f * (Foresight / MathF.Max(Soonest(near, velocity), 0.1f) - 1);
        foreach (ref readonly var other in near)
        {
            // Everyone keeps to the right, so whoever comes towards him should pass on his left.
            var together = new Vector2(velocity.X, velocity.Z) - other.Velocity;
            if (other.ComesTowards && other.To.X * together.Y > other.To.Y * together.X)
                cost += WrongSide;
        }
        return cost;
    }

    /// <summary>Seconds until he would touch somebody. Two who both make way each do half of it.</summary>
    float Soonest(ReadOnlySpan<Neighbour> near, Vector3 velocity)
    {
        var own = new Vector2(velocity.X, velocity.Z);
        var twice = 2 * own - new Vector2(Velocity.X, Velocity.Z);
        var soonest = Foresight;
        foreach (ref readonly var other in near)
        {
            var together = (other.MakesWay ? twice : own) - other.Velocity;
            var closing = Vector2.Dot(other.To, together);
            if (closing <= 0)
                continue;
            var gap = other.To.LengthSquared() - other.Near * other.Near;
            if (gap <= 0)
                return 0;
            var speed = together.LengthSquared();
            var inside = closing * closing - speed * gap;
            if (inside > 0)
                soonest = MathF.Min(soonest, (closing - MathF.Sqrt(inside)) / speed);
        }
        return soonest;
    }

    /// <summary>Moves as far as the floor is free, else along what is in the way. False when something was.</summary>
    bool Walk(Vector3 by)
    {
        if (!Map.IsFree(Place, gait))
        {
            // Caught under new furniture, or put beside the map: the shortest way back.
            if (Map.Nearest(Place, gait, 5, out var free))
                Place += Vector3.Normalize(free - Place + new Vector3(0, 1e-6f, 0))
                    * MathF.Min(Vector3.Distance(free, Place), Speed * Clock.Delta);
            return true;
        }
        if (by == default)
            return true;
        var isFree = Map.Straight(Place, Place + by, gait, out var end);
        if (!isFree && !Map.Straight(Place, Place + new Vector3(by.X, 0, 0), gait, out end))
            Map.Straight(Place, Place + new Vector3(0, 0, by.Z), gait, out end);
        // Kerbs are taken softly.
        Place = end.Flat(Geometry.Towards(Place.Y, end.Y, 3 * Clock.Delta));
        return isFree;
    }

    /// <summary>Two who stand in each other drift apart.</summary>
    void MakeRoom(float delta)
    {
        var push = Vector3.Zero;
        foreach (var other in Map.People)
        {
            if (other == this || other.IsClutter || other is Walker walker && walker.Priority < Priority)
                continue;
            var away = (Place - other.Place).Flat();
            var near = (Radius + other.Radius) * Shoulder;
            if (away.LengthSquared() >= near * near)
                continue;
            push += away.LengthSquared() > 1e-6f ? Vector3.Normalize(away) : Geometry.Turn(Map.People.IndexOf(this) * 137).Forward();
        }
        if (push.LengthSquared() > 1e-6f)
            Walk(Vector3.Normalize(push) * DriftApart * delta);
    }

    /// <summary>Turns to where he goes, and tells what share of his pace he can keep meanwhile: nobody walks sideways.</summary>
    float Turn(Vector3 aim, float delta)
    {
        var heading = Node.WorldRotation.Yaw();
        // Mostly by his momentum, so that a moment's doubt doesn't shake him.
        var way = Geometry.AngleTo(heading, (Velocity + aim * 0.25f).Yaw());
        Node.WorldRotation = Geometry.Turn(heading + Math.Clamp(way, -TurnSpeed * delta, TurnSpeed * delta));
        return Math.Clamp((SidewaysTo - MathF.Abs(way)) / (SidewaysTo - SidewaysFrom), 0.1f, 1);
    }

    /// <summary>Only those whose way has changed ask for a new one.</summary>
    void LookAgain()
    {
        var from = Place;
        var touched = HasGoal && Route != Route.Complete;
        for (var i = next; i < corners.Count && !touched; i++)
        {
            touched = Map.Touches(from, corners[i], version);
            from = corners[i];
        }
        version = Map.Version;
        if (touched)
            Ask();
    }

    /// <summary>Whatever happens around him, he gets there: first by another way, then past the people in it.</summary>
    void Hurry()
    {
        // A way that only turned out to be shorter is no progress. The walker has to move, too.
        var comesNearer = Rest < nearest - Progress && Geometry.FlatDistance(Place, progressedAt) >= Progress;
        if (!HasGoal || HasArrived || stopped || Route == Route.None || comesNearer)
        {
            (nearest, progressedAt) = (Rest, Place);
            progressed = Clock.Now;
            detours = false;
            return;
        }
        if (GivesWay)
            progressed += Clock.Delta;
        if (waits || GivesWay)
            return;
        if (queues)
            progressed += Clock.Delta * Patience;
        if (Stuck >= PassThrough)
        {
            Ask();
            passing = Clock.Now + PassingTime;
            heldUpAt = Place;
            progressed = Clock.Now;
            detours = false;
        }
        else if (Stuck >= AskAnew && blocked && !detours)
        {
            detours = true;
            Ask(aroundPeople: true);
        }
    }
}
