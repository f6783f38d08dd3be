using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The right of way where roads meet, from the highest to the lowest.</summary>
public enum Right { Street, Leaving, Entering }

/// <summary>Drives a vehicle along a road. It brakes for bends, for its own stop, and for the limits that others set.</summary>
public sealed class PathFollower(float length, float width) : Component
{
    public const float Cruise = 8;
    public const float SoftBrake = 2.2f;
    public const float BackingPace = 1.5f;
    const float HardBrake = 6;
    const float Acceleration = 2.5f;
    const float Eagerness = 5; // m/s² per m/s of missing speed, so it gets gentler near the wanted speed
    const float Creep = 0.6f; // m/s; the least speed on the last metres before a stop
    const float LongestStep = 0.05f;

    public float Length => length;
    public float Width => width;

    public Road? road { get; private set; }
    /// <summary>Metres from the road's beginning to the vehicle's middle.</summary>
    public float distanceTravelled { get; private set; }
    /// <summary>Speed on a free road, in metres per second. Negative to reverse.</summary>
    public float speed = Cruise;
    /// <summary>True while the vehicle is parked at its stop. Set this to false to let it drive on.</summary>
    public bool isPaused;
    /// <summary>The distance along the road at which the vehicle stops. Null if it drives to the end.</summary>
    public float? stop;
    public Right right;

    /// <summary>Current speed in metres per second. Positive in reverse, too.</summary>
    public float Pace { get; private set; }
    /// <summary>1 along the road, −1 in reverse.</summary>
    public int Way => speed < 0 ? -1 : 1;
    public float BrakingDistance => Pace * Pace / (2 * SoftBrake);
    public bool IsStanding => isPaused || Pace < 0.1f;
    public bool IsDriving => road != null && !isPaused && On;

    /// <summary>Raised when the vehicle has reached its stop.</summary>
    public Signal Arrived { get; } = new();
    /// <summary>Raised when the vehicle has reached the end of the road.</summary>
    public Signal TripEnded { get; } = new();

    float? retreat;

    /// <summary>Makes the vehicle back up to this distance, to make room for another one.</summary>
    internal void BackTo(float distance) => retreat = distance;
    internal bool IsBacking => retreat != null;

    // Updated ten times a second: where to stop, where to stay behind a vehicle that drives ahead, and how fast that one drives.
    float stopLine = float.MaxValue, ahead = float.MaxValue, aheadPace;

    /// <summary>Seconds that a vehicle needs for this distance on a free road, if it brakes at the end.</summary>
    public static float SecondsFor(float metres)
    {
        var braking = Math.Clamp(metres, 0, Cruise * Cruise / (2 * SoftBrake));
        return MathF.Max(metres - braking, 0) / Cruise + MathF.Sqrt(2 * braking / SoftBrake);
    }

    /// <summary>Places the vehicle on this road, standing still.</summary>
    public void Follow(Road road, float from)
    {
        (this.road, distanceTravelled) = (road, Math.Clamp(from, length * Road.Axle, road.Length - length * Road.Axle));
        (Pace, retreat) = (0, null);
        ClearLimits();
        PlaceNode();
    }

    /// <summary>Starts at driving speed, as if the vehicle came from further away. At its stop, it arrives instead.</summary>
    public void Roll()
    {
        Pace = Wanted();
        if (stop <= distanceTravelled)
            Arrive();
    }

    /// <summary>True if the player would see the vehicle at this distance.</summary>
    public bool IsSeenAt(float distance) => road!.IsSeenAt(distance, length);

    /// <summary>The ground that the vehicle covers now.</summary>
    public Footprint Footprint { get; private set; }

    public Footprint FootprintAt(float distance, float margin = 0) => road!.FootprintAt(distance, length, width, margin);

    internal void ClearLimits()
    {
        stopLine = float.MaxValue;
        ahead = float.MaxValue;
        aheadPace = 0;
    }

    /// <summary>Makes the vehicle stop at this distance, in reverse too.</summary>
    internal void StopAt(float distance) => stopLine = MathF.Min(stopLine, Way * distance);

    /// <summary>Keeps the vehicle behind this distance, which moves on at this pace because another vehicle drives ahead.</summary>
    internal void KeepBehind(float distance, float pace) => (ahead, aheadPace) = (distance, pace);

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
            PlaceNode();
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
        // The speed changes with a short delay, so the vehicle brakes for the place where it will be by then.
        var soon = Way * distanceTravelled + Pace / Eagerness;
        var wanted = MathF.Min(
            MathF.Min(Way * speed, road!.LimitAt(Way * soon)),
            MathF.Min(BrakingSpeed(ahead - soon, aheadPace), BrakingSpeed(stopLine - soon, 0)));
        return stop is { } place ? MathF.Min(wanted, MathF.Max(BrakingSpeed(Way * place - soon, 0), Creep)) : wanted;
    }

    void Arrive()
    {
        distanceTravelled = stop!.Value;
        stop = null;
        isPaused = true;
        Pace = 0;
        PlaceNode();
        Arrived.Raise();
    }

    /// <summary>The highest speed from which a vehicle can still brake softly to this pace within this distance.</summary>
    static float BrakingSpeed(float metres, float pace) => metres <= 0 ? 0 : MathF.Sqrt(2 * SoftBrake * metres + pace * pace);

    void PlaceNode()
    {
        Footprint = FootprintAt(distanceTravelled);
        Node.At(new(Footprint.Middle.X, 0, Footprint.Middle.Y), new Vector3(Footprint.Way.X, 0, Footprint.Way.Y).Yaw());
    }
}
