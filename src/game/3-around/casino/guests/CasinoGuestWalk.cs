using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A guest's way through the hall: he waits for the player, and steps aside when he is stuck.</summary>
public sealed class CasinoGuestWalk
{
    const double DecideEvery = 0.2;
    const float Stalled = 1.4f; // seconds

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

    /// <summary>Where he was sent; where he stands, if he has nowhere to go.</summary>
    public Vector3 Goal => agent.HasGoal ? destination : guest.Position;
    public bool IsThere => agent.DistanceLeft < 0.2f;
    public bool IsCutOff => agent.HasGoal && agent.Route != Route.Complete;
    public bool HasArrived => IsThere && !IsCutOff;

    /// <summary>He waits for the player, who stands in his way.</summary>
    public bool yields { get; private set; }
    /// <summary>He steps aside before he walks on.</summary>
    public bool detouring { get; private set; }
    /// <summary>Seconds without progress.</summary>
    public float stalledFor { get; private set; }

    double Now => agent.Clock.Now;

    public void PlaceAt(Vector3 point) => agent.PlaceAt(point);

    /// <summary>Sends him there. False when no way leads there.</summary>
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

    /// <summary>Walks until that is enough. A step aside comes to its end first.</summary>
    public IEnumerator<Wait> Until(Func<bool> isEnough)
    {
        do
            yield return Wait.Seconds(DecideEvery);
        while (RecoverWalking() || !isEnough());
    }

    /// <summary>Due in every frame while he is on his way.</summary>
    public void Update()
    {
        YieldToPlayer();
        TrackProgress();
    }

    /// <summary>He waits while the player is close and in the direction he wants to go.</summary>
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

    /// <summary>Who is stuck takes a step aside and then walks on. True while he is busy with that.</summary>
    bool RecoverWalking()
    {
        if (detouring)
        {
            if (IsThere || IsCutOff || Now >= detourUntil)
                EndDetour();
            return true;
        }
        if (stalledFor < Stalled || Now < retryDetourAt)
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

    /// <summary>Short steps before long ones, and rather ahead than back.</summary>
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
