using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Who goes first where roads meet.</summary>
public enum Right { Street, Leaving, Entering }

/// <summary>Drives along a road. It brakes for bends, for its own stop and for whatever it was told lies ahead.</summary>
public sealed class PathFollower(float length, float width) : Component
{
    public const float Cruise = 8;
    public const float SoftBrake = 2.2f;
    public const float BackingPace = 1.5f;
    const float HardBrake = 6;
    const float Acceleration = 2.5f;
    const float Eagerness = 5; // the nearer to the wanted speed, the gentler the pedal
    const float Creep = 0.6f; // until a stop is really reached
    const float LongestStep = 0.05f;

    public float Length => length;
    public float Width => width;

    public Road? road { get; private set; }
    /// <summary>Metres from the road's beginning to the vehicle's middle.</summary>
    public float distanceTravelled { get; private set; }
    /// <summary>How fast it drives when nothing is in the way, in metres a second. Negative drives backwards.</summary>
    public float speed = Cruise;
    /// <summary>It stands at its stop, until somebody sends it on.</summary>
    public bool isPaused;
    /// <summary>Where it has business on the road.</summary>
    public float? stop;
    public Right right;

    /// <summary>How fast it is now, whichever way it goes.</summary>
    public float Pace { get; private set; }
    /// <summary>1 along the road, −1 in reverse.</summary>
    public int Way => speed < 0 ? -1 : 1;
    public float BrakingWay => Pace * Pace / (2 * SoftBrake);
    public bool IsStanding => isPaused || Pace < 0.1f;
    public bool IsDriving => road != null && !isPaused && On;

    /// <summary>It has reached its stop, and stands.</summary>
    public Signal Arrived { get; } = new();
    /// <summary>The road is at its end.</summary>
    public Signal TripEnded { get; } = new();

    float? retreat;

    /// <summary>Makes room: goes back to this distance, then waits for its turn again.</summary>
    internal void BackTo(float distance) => retreat = distance;
    internal bool IsBacking => retreat != null;

    // Told ten times a second: a line to stop at, and what drives ahead and how fast.
    float line = float.MaxValue, ahead = float.MaxValue, aheadPace;

    /// <summary>How long it takes over so many metres of free street, braking at their end.</summary>
    public static float SecondsFor(float metres)
    {
        var braking = Math.Clamp(metres, 0, Cruise * Cruise / (2 * SoftBrake));
        return MathF.Max(metres - braking, 0) / Cruise + MathF.Sqrt(2 * braking / SoftBrake);
    }

    /// <summary>Stands there, on this road.</summary>
    public void Follow(Road road, float from)
    {
        (this.road, distanceTravelled) = (road, Math.Clamp(from, length * Road.Axle, road.Length - length * Road.Axle));
        (Pace, retreat) = (0, null);
        Free();
        Settle();
    }

    /// <summary>Comes from afar, so it is on the move already. Put on its stop, it has arrived.</summary>
    public void Roll()
    {
        Pace = Wanted();
        if (stop <= distanceTravelled)
            Arrive();
    }

    /// <summary>The player would see it there.</summary>
    public bool IsSeenAt(float distance) => road!.IsSeenAt(distance, length);

    /// <summary>The ground it covers now.</summary>
    public Footprint Print { get; private set; }

    public Footprint PrintAt(float distance, float margin = 0) => road!.PrintAt(distance, length, width, margin);

    internal void Free()
    {
        line = float.MaxValue;
        ahead = float.MaxValue;
        aheadPace = 0;
    }

    /// <summary>It may not go beyond this distance, whichever way it goes.</summary>
    internal void StopAt(float distance) => line = MathF.Min(line, Way * distance);

    /// <summary>May come as near as this to somebody who is on the move himself.</summary>
    internal void Keep(float distance, float pace) => (ahead, aheadPace) = (distance, pace);

    protected override void Update()
    {
        if (road == null)
            return;
        if (isPaused)
        {
            Pace = 0;
            return;
        }
        for (var rest = Clock.Delta; rest > 0 && IsDriving && IsLive; rest -= LongestStep)
            Drive(MathF.Min(rest, LongestStep));
        if (!IsDestroyed)
            Settle();
    }

    void Drive(float time)
    {
        if (retreat is { } back)
        {
            distanceTravelled = MathF.Max(distanceTravelled - BackingPace * time, back);
            Pace = 0;
            if (distanceTravelled <= back)
                retreat = null;
            return;
        }
        ahead += aheadPace * time;
        var wanted = Wanted();
        var change = Math.Clamp((wanted - Pace) * Eagerness, -HardBrake, Acceleration) * time;
        Pace = MathF.Max(Pace + change, 0);
        if (Pace < 0.02f && wanted == 0)
            Pace = 0;
        distanceTravelled += Way * Pace * time;

        if (Way * stop <= Way * distanceTravelled)
            Arrive();
        else if (distanceTravelled >= road!.Length - length * Road.Axle)
            TripEnded.Raise();
    }

    float Wanted()
    {
        // The pedal answers a moment late, so it brakes for where it will be by then.
        var soon = Way * distanceTravelled + Pace / Eagerness;
        var wanted = MathF.Min(
            MathF.Min(Way * speed, road!.LimitAt(Way * soon)),
            MathF.Min(Reaching(ahead - soon, aheadPace), Reaching(line - soon, 0)));
        return stop is { } place ? MathF.Min(wanted, MathF.Max(Reaching(Way * place - soon, 0), Creep)) : wanted;
    }

    void Arrive()
    {
        distanceTravelled = stop!.Value;
        stop = null;
        isPaused = true;
        Pace = 0;
        Settle();
        Arrived.Raise();
    }

    /// <summary>As fast as one can be and still brake softly within so many metres.</summary>
    static float Reaching(float metres, float pace) => metres <= 0 ? 0 : MathF.Sqrt(2 * SoftBrake * metres + pace * pace);

    void Settle()
    {
        Print = PrintAt(distanceTravelled);
        Node.At(new(Print.Middle.X, 0, Print.Middle.Y), new Vector3(Print.Way.X, 0, Print.Way.Y).Yaw());
    }
}
