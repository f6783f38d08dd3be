using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Walks a guest through the hall. They wait if the player is in their way, and step aside if they are stuck.</summary>
public sealed class CasinoGuestWalk
{
    const double DecideEvery = 0.2;
    const float StallTime = 1.4f; // seconds

    static readonly float[] stepLengths = [1.1f, 1.75f], stepTurns = [45, -45, 90, -90, 135, -135];

    readonly CasinoCrowd.Visitor guest;
    readonly CasinoFloor floor;
    readonly Walker agent;
    Vector3 destination, resumeDestination, progressPosition;
    double detourUntil, retryDetourAt;

    public CasinoGuestWalk(CasinoCrowd.Visitor guest, CasinoFloor floor)
    {
        this.guest = guest;
        this.floor = floor;
        agent = guest.view.Get<Walker>()!;
        agent.Acceleration = 6;
        agent.TurnSpeed = 320;
    }

    /// <summary>Where the guest is going. If they have no goal, their current position.</summary>
    public Vector3 Goal => agent.HasGoal ? destination : guest.Position;
    public bool IsThere => agent.DistanceLeft < 0.2f;
    public bool IsCutOff => agent.HasGoal && agent.Route != Route.Complete;
    public bool HasArrived => IsThere && !IsCutOff;

    /// <summary>True while the guest waits because the player is in their way.</summary>
    public bool yields { get; private set; }
    /// <summary>True while the guest is stepping aside. After that, they walk on to their goal.</summary>
    public bool detouring { get; private set; }
    /// <summary>Seconds without progress.</summary>
    public float stalledFor { get; private set; }

    double Now => agent.Clock.Now;

    public void PlaceAt(Vector3 point) => agent.PlaceAt(point);

    /// <summary>Sends the guest to this point. Returns false if no path leads there.</summary>
    public bool Destination(Vector3 target)
    {
        if (floor.GroundNear(target, 0.85f) is not { } point || agent.GoTo(point) == Route.None)
            return false;
        destination = point;
        ResetProgress();
        return true;
    }

    public void Forget()
    {
        agent.Forget();
        ResetProgress();
    }

    /// <summary>
    /// Waits until <paramref name="isEnough"/> returns true, and meanwhile helps the guest if they are stuck. A step aside is always
    /// completed first.
    /// </summary>
    public IEnumerator<Wait> Until(Func<bool> isEnough)
    {
        do
            yield return Wait.Seconds(DecideEvery);
        while (RecoverWalking() || !isEnough());
    }

    /// <summary>Call it in every frame while the guest is walking.</summary>
    public void Update()
    {
        YieldToPlayer();
        TrackProgress();
    }

    /// <summary>Stops the guest while the player is close and in the direction of their path.</summary>
    void YieldToPlayer()
    {
        var toPlayer = (The.Player.Feet - guest.Position).Flat();
        var way = (agent.NextCorner - guest.Position).Flat();
        var waits = !IsThere && toPlayer.Length() < floor.PlayerWalkingClearance && Vector3.Dot(toPlayer, way) > 0;
        if (waits == yields)
            return;
        yields = waits;
        if (waits)
            agent.Stop();
        else
            agent.Resume();
    }

    void TrackProgress()
    {
        if (!IsThere && Geometry.FlatDistance(guest.Position, progressPosition) < 0.15f)
        {
            stalledFor += agent.Clock.Delta;
            return;
        }
        stalledFor = 0;
        progressPosition = guest.Position;
    }

    void ResetProgress()
    {
        detouring = false;
        stalledFor = 0;
        progressPosition = guest.Position;
    }

    /// <summary>Makes a guest who is stuck step aside and then walk on. Returns true while they are doing so.</summary>
    bool RecoverWalking()
    {
        if (detouring)
        {
            if (IsThere || IsCutOff || Now >= detourUntil)
                EndDetour();
            return true;
        }
        if (stalledFor < StallTime || Now < retryDetourAt)
            return false;
        retryDetourAt = Now + 1;
        return TryStepAside();
    }

    void EndDetour()
    {
        Destination(resumeDestination);
        detouring = false;
        retryDetourAt = Now + 1;
    }

    bool TryStepAside()
    {
        var goal = destination;
        foreach (var point in StepsAside())
        {
            if (!floor.CanStepTo(point, guest) || !Destination(point))
                continue;
            resumeDestination = goal;
            detouring = true;
            detourUntil = Now + 4;
            return true;
        }
        return false;
    }

    /// <summary>Returns places next to the guest: short steps before long ones, and steps forward before steps back.</summary>
    IEnumerable<Vector3> StepsAside()
    {
        var here = guest.Position;
        var way = (agent.NextCorner - here).Flat();
        var heading = way.Length() < 0.1f ? agent.Node.WorldRotation.Yaw() : way.Yaw();
        foreach (var length in stepLengths)
        {
            foreach (var turn in stepTurns)
            {
                if (floor.GroundNear(here + Geometry.Turn(heading + turn).Forward() * length, 0.3f) is { } point)
                    yield return point;
            }
        }
    }
}
