/*
 * Gathers the jobs that are still waiting, picks the nearest one not yet pointed at, turns the
 * view to it and shows its warning. The set of shown targets carries over between calls, so
 * repeated presses go round all jobs until Clear or a finished round empties it.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Who still keeps the day from ending. Each press of END DAY turns the player to the next of them, the nearest first.</summary>
public sealed class EndDayPendingJobs
{
    const float WarningSeconds = 3;
    const double TurnTime = 0.5;

    readonly HashSet<Node> shown = [];

    public void Clear() => shown.Clear();

    public void PointAtNext()
    {
        var jobs = Waiting.All([]).Select(each => each.Job).OfType<PendingJob>().ToList();
        // Once every waiting job has had its turn, a new round begins; otherwise the filter below
        // would find none left.
        if (jobs.TrueForAll(job => shown.Contains(job.Target)))
            shown.Clear();
        var player = The.Player;
        var eye = player.playerCamera.WorldPosition;
        var next = jobs.Where(job => !shown.Contains(job.Target)).MinBy(job => Vector3.DistanceSquared(job.Target.WorldPosition, eye));
        if (next.Target != null)
        {
            shown.Add(next.Target);
            Face(player.controller, next.Target.WorldPosition + new Vector3(0, next.Lift, 0) - eye);
        }
        The.Toasts.OpenNotification(
            next.Warning ?? "Finish every job to end the day.", WarningSeconds, NotificationKind.Warning);
    }

    static void Face(FirstPersonController neck, Vector3 way)
    {
        var yaw = Geometry.AngleTo(neck.Node.Rotation.Yaw(), way.Yaw());
        var pitch = way.Pitch() - neck.Pitch;
        var turned = 0f;
        neck.Node.Tween("face", TurnTime, t =>
        {
            // Turn adds to the present angle, so each step passes only what is new. For a yaw of
            // 40, t = 0.25 turns 10 and t = 0.6 then turns 14, 24 in all.
            neck.Turn(yaw * (t - turned), pitch * (t - turned));
            turned = t;
        }).Ease(Ease.SineInOut);
    }
}
