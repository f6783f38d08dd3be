/*
 * Turns the player to those who keep the day open, one per refused press of EndDayButton. The set
 * shown remembers who has had a turn, and the button clears it when it appears at closing time.
 * The jobs are collected anew at each press, so those served in the meantime drop out.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows who keeps the day from ending. Each press of END DAY turns the player to the next one, the nearest first.</summary>
public sealed class EndDayPendingJobs
{
    const float WarningSeconds = 3;
    const string LeftToStaff = "Your team is still serving customers. Wait for them to end the day.";

    readonly HashSet<Node> shown = [];

    public void Clear() => shown.Clear();

    public void PointAtNext()
    {
        var jobs = new List<PendingJob>();
        foreach (var each in Waiting.All([]))
        {
            if (each.Job is { } job)
                jobs.Add(each.IsLeftToStaff ? job with { Warning = LeftToStaff } : job);
        }
        // Once everybody still waiting has had a turn, a new round begins with the nearest.
        if (jobs.TrueForAll(job => shown.Contains(job.Target)))
            shown.Clear();
        var eye = The.Player.playerCamera.WorldPosition;
        var next = jobs.Where(job => !shown.Contains(job.Target)).MinBy(job => Vector3.DistanceSquared(job.Target.WorldPosition, eye));
        if (next.Target != null)
        {
            shown.Add(next.Target);
            The.Player.focus.Request(next.Target, next.Lift);
        }
        The.Toasts.OpenNotification(
            next.Warning ?? "Finish every job to end the day.", WarningSeconds, NotificationKind.Warning);
    }
}
