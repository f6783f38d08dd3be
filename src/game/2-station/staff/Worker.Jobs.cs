using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

// The building blocks for the jobs of all roles.
public abstract partial class Worker
{
    const float Reach = 1.3f; // metres; near enough to a goal if somebody or something is in the way
    const float Exactly = 0.1f;
    const double StuckTime = 0.75, TurnTime = 0.5;
    const double IgnoreTime = 20; // seconds for which a worker ignores something that they couldn't reach

    /// <param name="Claim">The box, vehicle or counter that is reserved for this worker until the steps end.</param>
    protected sealed record Job(object Claim, IEnumerator<Wait> Steps);

    static readonly List<Worker> everybody = Game.List<Worker>();
    readonly List<(object Thing, double Until)> ignored = [];
    Job? job;
    Func<bool>? needs;

    /// <summary>Looks for a job. Null if there is none.</summary>
    protected abstract Job? CheckTasks();

    /// <summary>Does a job. The worker's hands are empty afterwards, even if the job was dropped.</summary>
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

    /// <summary>From now on, the job is dropped as soon as this is false, for example because the player took over.</summary>
    protected void Needs(Func<bool>? condition) => needs = condition;

    /// <summary>True if no colleague is busy with this, and the worker hasn't just failed to reach it.</summary>
    protected bool IsUnclaimed(object thing)
    {
        foreach (var (other, until) in ignored)
        {
            if (other == thing && Clock.Now < until)
                return false;
        }
        return !IsClaimed(thing);
    }

    /// <summary>True if a worker is busy with this box, vehicle or counter, or on the way there.</summary>
    public static bool IsClaimed(object thing)
    {
        foreach (var worker in ActiveSet<Worker>.Snapshot(everybody))
        {
            if (worker.job?.Claim == thing)
                return true;
        }
        return false;
    }

    protected void IgnoreForNow(object thing)
    {
        ignored.RemoveAll(each => each.Until <= Clock.Now);
        ignored.Add((thing, Clock.Now + IgnoreTime));
    }

    protected bool CanReach(Vector3 point)
    {
        List<Vector3> way = [];
        return Node.WalkMap.Path(Node.WorldPosition, point, StationGround.Staff, way) != Route.None
            && Geometry.FlatDistance(way[^1], point) <= Reach;
    }

    bool IsOnPoint() => movement.Walker is ({ HasArrived: true } or { Stuck: > StuckTime }) and var walker
        && movement.HasReachedPosition(movement.Goal, Reach + walker.StoppingDistance);

    /// <summary>Walks to a point. If no way leads there, the job is dropped.</summary>
    /// <param name="worthIt">As soon as this is false, the worker stops walking and the job continues.</param>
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
            IgnoreForNow(job!.Claim);
            needs = static () => false;
            yield return Wait.Until(needs);
        }
        movement.Walker.Forget();
    }

    /// <summary>Turns to a point after the worker has arrived.</summary>
    protected Wait LookAt(Vector3 target, WorkerState there) => Wait.For(Turn(target, there));

    IEnumerator<Wait> Turn(Vector3 target, WorkerState there)
    {
        state = there;
        for (var end = Clock.Now + TurnTime; Clock.Now < end;)
        {
            movement.RotateToPosition(target, 2 * TurnSpeed);
            yield return Wait.Frame;
        }
    }

    protected void CountJob() => Deeds.Tell(new WorkerDidJob(workerData.name));
}
