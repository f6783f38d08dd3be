using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

// What a role's jobs are written with.
public abstract partial class Worker
{
    const float Reach = 1.3f; // so near his goal will do, when somebody or something is in the way
    const float Exactly = 0.1f;
    const double StandsBefore = 0.75, TurnsFor = 0.5;
    const double LeftAlone = 20; // seconds, what he found no way to

    /// <param name="Claim">The box, car or counter that is his until the steps end.</param>
    protected sealed record Job(object Claim, IEnumerator<Wait> Steps);

    static readonly List<Worker> everybody = Game.List<Worker>();
    readonly List<(object Thing, double Until)> shunned = [];
    Job? job;
    Func<bool>? needs;

    /// <summary>The look for work. Null when there is none.</summary>
    protected abstract Job? CheckTasks();

    /// <summary>However it ends, his hands are empty afterwards.</summary>
    IEnumerator<Wait> Do(Job next)
    {
        (job, needs) = (next, null);
        var steps = Run(next.Steps);
        yield return Wait.Until(() => steps.IsDone || needs?.Invoke() == false);
        steps.Stop();
        Hands.Empty();
        Animation.Relax();
        (job, movement.Walker.StoppingDistance) = (null, Exactly);
    }

    /// <summary>From here on the job is dropped as soon as this no longer holds: the player took over, the car has left.</summary>
    protected void Needs(Func<bool>? condition) => needs = condition;

    /// <summary>No colleague is about it, and he has not just failed to get there.</summary>
    protected bool IsUnclaimed(object thing)
    {
        foreach (var (other, until) in shunned)
        {
            if (other == thing && Clock.Now < until)
                return false;
        }
        return !IsClaimed(thing);
    }

    /// <summary>Somebody is about this box, car or counter, or on his way there.</summary>
    public static bool IsClaimed(object thing)
    {
        foreach (var worker in ActiveSet<Worker>.Snapshot(everybody))
        {
            if (worker.job?.Claim == thing)
                return true;
        }
        return false;
    }

    protected void LeaveAlone(object thing)
    {
        shunned.RemoveAll(each => each.Until <= Clock.Now);
        shunned.Add((thing, Clock.Now + LeftAlone));
    }

    protected bool CanReach(Vector3 point)
    {
        List<Vector3> way = [];
        return Node.WalkMap.Path(Node.WorldPosition, point, StationGround.Staff, way) != Route.None
            && Geometry.FlatDistance(way[^1], point) <= Reach;
    }

    bool IsOnPoint() => movement.Walker is ({ HasArrived: true } or { Stuck: > StandsBefore }) and var walker
        && movement.HasReachedPosition(movement.Goal, Reach + walker.StoppingDistance);

    /// <summary>Walks there. Where no way leads, the job ends here.</summary>
    /// <param name="worthIt">When that no longer holds, he stops where he is and the job goes on.</param>
    protected Wait MoveTo(Vector3 point, WorkerState going, float near = Exactly, Func<bool>? worthIt = null) =>
        Wait.For(Walk(point, going, near, worthIt));

    IEnumerator<Wait> Walk(Vector3 point, WorkerState going, float near, Func<bool>? worthIt)
    {
        (state, movement.Walker.StoppingDistance) = (going, near);
        Animation.Relax();
        movement.Walker.Forget();
        movement.GoToPosition(point);
        yield return Wait.Until(() => IsOnPoint() || movement.IsLost || worthIt?.Invoke() == false);
        if (!IsOnPoint() && movement.IsLost)
        {
            LeaveAlone(job!.Claim);
            needs = static () => false;
            yield return Wait.Until(needs);
        }
        movement.Walker.Forget();
    }

    /// <summary>He is there, and turns to what he came for.</summary>
    protected Wait LookAt(Vector3 target, WorkerState there) => Wait.For(Turn(target, there));

    IEnumerator<Wait> Turn(Vector3 target, WorkerState there)
    {
        state = there;
        for (var end = Clock.Now + TurnsFor; Clock.Now < end;)
        {
            movement.RotateToPosition(target, 2 * TurnSpeed);
            yield return Wait.Frame;
        }
    }

    /// <summary>One sale, one filled car, one emptied box or one connected tanker.</summary>
    protected void CountJob() => Deeds.Tell(new WorkerDidJob(workerData.name));
}
