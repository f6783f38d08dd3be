using System.Numerics;
using System.Runtime.InteropServices;

namespace Tollaven.Engine;

/// <summary>Walks to a goal with its node, around furniture and people. It never leaves the walk map.</summary>
public sealed class Walker(Gait gait) : Presence(gait.Radius)
{
    const float Foresight = 1.2f; // seconds; collisions that are further ahead don't matter yet
    const float Sight = 3.5f; // metres; people who are farther away don't matter yet
    const float Shoulder = 0.85f; // people who pass each other turn sideways a little, so they need only this share of their radius
    const float WrongSide = 0.1f; // cost of passing oncoming people on the wrong side
    const float DriftApart = 0.5f; // metres per second at which people who overlap move apart
    const float Progress = 0.1f; // metres; less than this doesn't count as coming nearer
    const float HoldsUp = 0.25f; // metres; only things that are closer than this can have stopped a walker
    const float Braking = 3; // metres per second squared
    const float CutsCorner = 0.45f, CutsCornerInACrowd = 1.2f; // metres before a corner at which a walker can head for the next one
    const float WaitsWithin = 0.85f; // metres before the goal at which a walker waits until the player has left it
    const float SidewaysFrom = 45, SidewaysTo = 100; // degrees; the further a walker has to turn between these, the slower it walks
    const double SearchesEvery = 0.3; // seconds between two searches for a path, while the walker touches an obstacle
    const double Patience = 0.75; // share of the time in a queue that doesn't count as being stuck
    const double DetoursAfter = 1, PassesAfter = 3; // seconds of being stuck before it walks around people, and then through them
    const double PassesFor = 2; // seconds in which it can walk through people

    static readonly float[] turns = [0, 15, -15, 30, -30, 50, -50, 75, -75, 100, -100]; // degrees that it can turn aside, right first
    static readonly float[] paces = [1, 0.6f, 0.25f]; // shares of its speed

    readonly List<Vector3> corners = [];
    Vector3 goal, heldUpAt, progressedAt;
    int next, version;
    float nearest;
    double progressed, passing, searched;
    bool stopped, queues, blocked, detours, dodges, waits;
    Vector3 desired;

    public Gait Gait => gait;
    public float Speed { get; set; } = 2.3f;
    public float Acceleration { get; set; } = 8;
    /// <summary>The walker has arrived when it is this close to its goal, in metres.</summary>
    public float StoppingDistance { get; set; } = 0.1f;
    /// <summary>How fast the walker turns to where it is going, in degrees per second. At 0, other code turns it.</summary>
    public float TurnSpeed { get; set; } = 540;
    /// <summary>While true, the walker stands still to let something pass. That doesn't count as being stuck.</summary>
    public bool GivesWay { get; set; }
    /// <summary>Walkers make way for those with a higher priority.</summary>
    public int Priority { get; set; }

    public Route Route { get; private set; }
    public bool HasGoal { get; private set; }
    /// <summary>True if the walker is at its goal, or as near as it can get.</summary>
    public bool HasArrived { get; private set; }
    public Vector3 NextCorner => next < corners.Count ? corners[next] : Place;
    public ReadOnlySpan<Vector3> CornersAhead => CollectionsMarshal.AsSpan(corners)[next..];
    /// <summary>True if the walker waits right before its goal, because somebody stands there who won't make way.</summary>
    public bool IsGoalHeld => waits && HasGoal && !HasArrived;
    /// <summary>Metres left to walk.</summary>
    public float DistanceLeft { get; private set; }
    /// <summary>For how many seconds the walker has come no nearer to its goal. 0 if it has arrived, has stopped or has no goal.</summary>
    public double Stuck => HasGoal && !HasArrived && !stopped ? Clock.Now - progressed : 0;

    /// <summary>Starts walking to a point. Calling this again with the same point costs nothing.</summary>
    public Route GoTo(Vector3 point)
    {
        if (HasGoal && Vector3.DistanceSquared(point, goal) < 0.0001f)
            return Route;
        goal = point;
        HasGoal = true;
        HasArrived = false;
        FindPath();
        progressed = Clock.Now;
        return Route;
    }

    /// <summary>Makes the walker stand still until <see cref="Resume"/> is called, even if it gets a new goal.</summary>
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

    /// <summary>Removes the goal.</summary>
    public void Forget()
    {
        HasGoal = false;
        HasArrived = false;
        Route = Route.None;
        DistanceLeft = 0;
        corners.Clear();
        next = 0;
    }

    /// <summary>Teleports the walker and removes its goal.</summary>
    public void PlaceAt(Vector3 point, float? yaw = null)
    {
        Node.WorldPosition = Place = point;
        if (yaw is { } heading)
            Node.WorldRotation = Geometry.Turn(heading);
        Velocity = default;
        Forget();
    }

    void FindPath(bool aroundPeople = false)
    {
        Place = Node.WorldPosition;
        Route = Map.Path(Place, goal, gait, corners, aroundPeople ? this : null);
        next = 0;
        version = Map.Version;
        searched = Clock.Now;
        Measure();
        nearest = DistanceLeft;
    }

    void Measure()
    {
        DistanceLeft = 0;
        var from = Place;
        for (var i = next; i < corners.Count; i++)
        {
            DistanceLeft += Geometry.FlatDistance(from, corners[i]);
            from = corners[i];
        }
    }

    protected override void Update()
    {
        var delta = Clock.Delta;
        if (delta <= 0)
            return;
        Place = Node.WorldPosition; // other code may have moved the node
        if (version != Map.Version)
            CheckPath();
        desired = HasGoal && !stopped && !GivesWay && Route != Route.None ? DesiredVelocity() : default;
        queues = blocked = false;
        var aim = desired == default ? desired : Steer();
        dodges = aim != desired;
        if (TurnSpeed > 0 && aim != default)
            aim *= Turn(aim, delta);
        var change = (aim - Velocity).Flat();
        var most = Acceleration * delta;
        var velocity = change.Length() <= most ? aim : Velocity + Vector3.Normalize(change) * most;

        var from = Place;
        // If it went wide or was pushed aside, there may be a wall before the next corner now. Then it needs a new path.
        if ((!Walk(velocity * delta) || dodges) && desired != default && Clock.Now > searched + SearchesEvery
            && !Map.Straight(Place, NextCorner, gait, out _))
        {
            Node.WorldPosition = Place;
            var shortest = nearest;
            FindPath();
            nearest = MathF.Min(nearest, shortest); // otherwise, a walker that tries one path after the other would never count as stuck
        }
        if (Clock.Now >= passing)
            MakeRoom(delta);
        Velocity = (Place - from).Flat() / delta;
        Node.WorldPosition = Place;
        Measure();
        HandleBeingStuck();
    }

    /// <summary>The velocity straight to the next corner, slower near the goal.</summary>
    Vector3 DesiredVelocity()
    {
        var cuts = dodges ? CutsCornerInACrowd : CutsCorner;
        while (next < corners.Count - 1 &&
            (Geometry.FlatDistance(Place, corners[next]) < 0.1f
                || Geometry.FlatDistance(Place, corners[next]) < cuts && Map.Straight(Place, corners[next + 1], gait, out _)))
            next++;
        var way = (NextCorner - Place).Flat();
        var far = way.Length();
        var isLast = next >= corners.Count - 1;
        // Once it has arrived, it only walks again if it is pushed away by 25 cm.
        HasArrived = isLast && far <= StoppingDistance + (HasArrived ? 0.25f : 0.01f);
        waits = !HasArrived && isLast && far < WaitsWithin && IsGoalTaken();
        if (HasArrived || waits || far < 1e-4f)
            return default;
        var speed = isLast ? MathF.Min(Speed, MathF.Sqrt(2 * Braking * MathF.Max(far - StoppingDistance, 0)) + 0.1f) : Speed;
        return way / far * speed;
    }

    /// <summary>True if somebody is at the goal who won't make way: the player, or a person who sits there.</summary>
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

    /// <summary>Somebody nearby. To is their position relative to this walker.</summary>
    readonly record struct Neighbour(Vector2 To, Vector2 Velocity, float Near, bool MakesWay, bool ComesTowards);

    /// <summary>Tries several velocities. Returns the one closest to the desired velocity that doesn't soon run into somebody.</summary>
    Vector3 Steer()
    {
        Span<Neighbour> near = stackalloc Neighbour[16];
        near = near[..LookAround(near)];
        if (Soonest(near, desired) >= Foresight)
            return desired;

        var (best, least) = (Vector3.Zero, Cost(near, default, desired) + 0.3f);
        foreach (var turn in turns)
        {
            var way = Vector3.Transform(desired, Geometry.Turn(turn));
            foreach (var pace in paces)
            {
                var cost = Cost(near, way * pace, desired) + (turn < 0 ? 0.15f : 0);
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
            // After being stuck, it walks through people for a while. It only walks through things if they may have stopped it.
            if (Clock.Now < passing && (!other.IsClutter || Geometry.FlatDistance(other.Place, heldUpAt) < Radius + other.Radius + HoldsUp))
                continue;
            var walker = other as Walker;
            // Things that cover the goal or the walker itself are ignored. Otherwise, it would never arrive.
            if (walker != null && walker.Priority < Priority || other.IsClutter && (Covers(other, goal) || Covers(other, Place)))
                continue;
            if (to.Length() < 1.2f && Vector2.Dot(to, new(desired.X, desired.Z)) > to.Length() * desired.Length() * 0.7f)
            {
                queues |= walker != null && Vector3.Dot(walker.desired, desired) > 0;
                // If two walkers block each other, the newer one goes around.
                blocked |= walker == null || walker.desired == default || walker.Velocity.Length() < 0.2f && walker.Node.Id < Node.Id;
            }
            var velocity = new Vector2(other.Velocity.X, other.Velocity.Z);
            near[count++] = new(to, velocity, (Radius + other.Radius) * Shoulder,
                walker != null && walker.Priority == Priority && velocity.LengthSquared() > 0.04f,
                walker != null && Vector3.Dot(walker.desired, desired) < 0);
        }
        return count;
    }

    float Cost(ReadOnlySpan<Neighbour> near, Vector3 velocity, Vector3 desired)
    {
        var cost = Vector3.Distance(velocity, desired) / Speed + 0.8f * (Foresight / MathF.Max(Soonest(near, velocity), 0.1f) - 1);
        foreach (ref readonly var other in near)
        {
            // Everybody keeps to the right, so oncoming people should pass on the left.
            var together = new Vector2(velocity.X, velocity.Z) - other.Velocity;
            if (other.ComesTowards && other.To.X * together.Y > other.To.Y * together.X)
                cost += WrongSide;
        }
        return cost;
    }

    /// <summary>
    /// Seconds until the walker would touch somebody, or Foresight if that is sooner. If the other one makes way too, each does half of it.
    /// </summary>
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

    /// <summary>Moves as far as the floor is free. Slides along an obstacle if there is one, and returns false then.</summary>
    bool Walk(Vector3 by)
    {
        if (!Map.IsFree(Place, gait))
        {
            // The walker is off the map, or furniture was placed on top of it. Take the shortest way back.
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
        // At kerbs, the height changes smoothly.
        Place = end.Flat(Geometry.Towards(Place.Y, end.Y, 3 * Clock.Delta));
        return isFree;
    }

    /// <summary>Slowly moves away from people who overlap with this walker.</summary>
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

    /// <summary>Turns to where the walker is going. Returns the share of its speed that it can keep: nobody walks sideways.</summary>
    float Turn(Vector3 aim, float delta)
    {
        var heading = Node.WorldRotation.Yaw();
        // The current velocity counts most, so that the walker doesn't twitch when its aim changes for a moment.
        var way = Geometry.AngleTo(heading, (Velocity + aim * 0.25f).Yaw());
        Node.WorldRotation = Geometry.Turn(heading + Math.Clamp(way, -TurnSpeed * delta, TurnSpeed * delta));
        return Math.Clamp((SidewaysTo - MathF.Abs(way)) / (SidewaysTo - SidewaysFrom), 0.1f, 1);
    }

    /// <summary>Finds a new path if the map has changed near the old one.</summary>
    void CheckPath()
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
            FindPath();
    }

    /// <summary>Makes sure that the walker always arrives: first by a path around other people, and then by walking through them.</summary>
    void HandleBeingStuck()
    {
        // A shorter path alone isn't progress. The walker must have moved, too.
        var comesNearer = DistanceLeft < nearest - Progress && Geometry.FlatDistance(Place, progressedAt) >= Progress;
        if (!HasGoal || HasArrived || stopped || Route == Route.None || comesNearer)
        {
            (nearest, progressedAt) = (DistanceLeft, Place);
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
        if (Stuck >= PassesAfter)
        {
            FindPath();
            passing = Clock.Now + PassesFor;
            heldUpAt = Place;
            progressed = Clock.Now;
            detours = false;
        }
        else if (Stuck >= DetoursAfter && blocked && !detours)
        {
            detours = true;
            FindPath(aroundPeople: true);
        }
    }
}
