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
    const float HardBrake = 6;
    const float Acceleration = 2.5f;
    const float Eagerness = 5; // the nearer to the wanted speed, the gentler the pedal
    const float Creep = 0.6f; // until a stop is really reached
    const float BackingPace = 1.5f;
    const float LongestStep = 0.05f;
    const float Axle = 0.31f; // of its length, before and behind the middle

    public float Length => length;
    public float Width => width;

    public Road? road { get; private set; }
    /// <summary>Metres from the road's beginning to the vehicle's middle.</summary>
    public float distanceTravelled { get; private set; }
    /// <summary>When nothing is in the way, in metres a second. Negative drives backwards.</summary>
    public float speed = Cruise;
    public bool isPaused;
    /// <summary>Where it has business on the road.</summary>
    public float? stop;
    public Right right;

    /// <summary>How fast it is now, whichever way it goes.</summary>
    public float Pace { get; private set; }
    public bool IsStanding => isPaused || Pace < 0.1f;
    public bool IsDriving => road != null && !isPaused && On;

    /// <summary>It has reached its stop, and stands.</summary>
    public event Action? Arrived;
    /// <summary>The road is at its end.</summary>
    public event Action? TripEnded;

    float? retreat;

    /// <summary>Makes room: goes back to this distance, then waits for its turn again.</summary>
    internal void BackTo(float distance) => retreat = distance;
    internal bool IsBacking => retreat != null;

    // Told ten times a second: a line to stop at, and what drives ahead and how fast.
    float line = float.MaxValue, ahead = float.MaxValue, aheadPace;

    public void Follow(Road road, float from)
    {
        (this.road, distanceTravelled) = (road, Math.Clamp(from, length * Axle, road.Length));
        Pace = 0;
        Free();
        Settle();
    }

    /// <summary>Is on no road any more.</summary>
    public void Leave() => (road, Pace, stop, retreat) = (null, 0, null, null);

    /// <summary>Comes from afar, so it is on the move already.</summary>
    public void Roll() => Pace = MathF.Min(MathF.Abs(speed), road!.LimitAt(distanceTravelled));

    public void MoveTo(float distance)
    {
        distanceTravelled = distance;
        Settle();
    }

    public Footprint Print => PrintAt(distanceTravelled);

    public Footprint PrintAt(float distance, float margin = 0)
    {
        var (front, rear) = Axles(distance);
        return Footprint.Of((front + rear) / 2, front - rear, length + margin, width + margin);
    }

    internal void Free() => (line, ahead, aheadPace) = (float.MaxValue, float.MaxValue, 0);

    /// <summary>It may not go beyond this distance.</summary>
    internal void StopAt(float distance) => line = MathF.Min(line, distance);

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
        for (var rest = Clock.Delta; rest > 0 && IsDriving; rest -= LongestStep)
            Drive(MathF.Min(rest, LongestStep));
        if (!IsDestroyed && road != null)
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
        var wanted = MathF.Min(MathF.Abs(speed), road!.LimitAt(distanceTravelled));
        wanted = MathF.Min(wanted, MathF.Min(Reaching(ahead - distanceTravelled, aheadPace), Reaching(line - distanceTravelled, 0)));
        if (stop is { } place && speed > 0)
            wanted = MathF.Min(wanted, MathF.Max(Reaching(place - distanceTravelled, 0), Creep));
        if (speed < 0)
            wanted = -speed;

        var change = Math.Clamp((wanted - Pace) * Eagerness, -HardBrake, Acceleration) * time;
        Pace = MathF.Max(Pace + change, 0);
        if (Pace < 0.02f && wanted == 0)
            Pace = 0;
        distanceTravelled += MathF.Sign(speed) * Pace * time;

        if (stop <= distanceTravelled && speed > 0)
        {
            distanceTravelled = stop.Value;
            (stop, isPaused, Pace) = (null, true, 0);
            Arrived?.Invoke();
        }
        else if (distanceTravelled >= road.Length - length * Axle)
        {
            TripEnded?.Invoke();
        }
    }

    /// <summary>As fast as one can be and still brake softly within so many metres.</summary>
    static float Reaching(float metres, float pace) => metres <= 0 ? 0 : MathF.Sqrt(2 * SoftBrake * metres + pace * pace);

    // Two axles on the road's line: the middle cuts bends a little, as cars do.
    (Vector3 Front, Vector3 Rear) Axles(float distance) =>
        (road!.curve.At(distance + length * Axle).Place, road.curve.At(distance - length * Axle).Place);

    void Settle()
    {
        var (front, rear) = Axles(distanceTravelled);
        Node.At((front + rear) / 2, (front - rear).Yaw());
    }
}
