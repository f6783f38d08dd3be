using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The card above the worker whom the player looks at. It shows their role and how long their shift still lasts.</summary>
public sealed class WorkerInformationUI : StationInformationCard
{
    const float Within = 5, MostAngle = 10;
    const float Tall = 2.2f, OverHead = 2.4f;

    readonly List<Worker> workers = [];
    readonly PictureView portrait;
    readonly Label role, time;
    readonly Row shiftPill;
    Worker? target;

    public WorkerInformationUI() : base("Worker card", new(320, 128))
    {
        Padding = new(16, 14, 18, 18);
        Gap = 14;
        portrait = Add(new Sunburst("#7FD4FF", "#1E8FE8", 18) { Name = "Portrait well", Width = 96 }).Add(new PictureView());
        role = new("", StationUITheme.Text(TextRole.Body) with { Across = Align.Start, Wrap = true, Lines = 2 });
        time = new("", StationUITheme.Text(TextRole.Body, size: 26) with { Across = Align.Start, EvenDigits = true }) { Grow = 1 };
        shiftPill = new Row("Shift pill") { Height = 36, Gap = 8, Content = { new IconView("Clock") { Width = 30 }, time } };
        Add(new Column { Grow = 1, Along = 0.5f, Gap = 2, Content = { role, shiftPill } });
    }

    /// <summary>Shows or hides the card. Others have to call this regularly, because a hidden card isn't updated.</summary>
    public void Look()
    {
        var seen = The.Player.rayController.IsLive && !OnboardingModalScope.AnyModalOpen ? NearestToTheMiddle() : null;
        if (seen == target)
            return;
        Active = (target = seen) != null;
        if (seen == null)
            return;
        (portrait.Picture, role.Text) = (StationUITheme.Portrait(seen.workerData.name), seen.workerData.workerDescription);
        Open();
    }

    Worker? NearestToTheMiddle()
    {
        var (gaze, least) = (The.Player.rayController.Gaze, MostAngle);
        Worker? nearest = null;
        foreach (var worker in ActiveSet<Worker>.Snapshot(workers))
        {
            var feet = worker.Node.WorldPosition;
            var far = Geometry.FlatDistance(feet, gaze.From);
            if (!worker.IsOnDuty || far > Within)
                continue;
            // Players may look at any part of the worker.
            var way = feet with { Y = Math.Clamp(gaze.At(far).Y, feet.Y, feet.Y + Tall) } - gaze.From;
            var angle = MathF.Acos(Math.Clamp(Vector3.Dot(Vector3.Normalize(way), gaze.Direction), -1, 1)) / Geometry.Degrees;
            if (angle < least && Townspeople.IsInSight(feet))
                (nearest, least) = (worker, angle);
        }
        return nearest;
    }

    protected override void Follow()
    {
        shiftPill.Active = !target!.shift.workForever;
        var left = (int)MathF.Ceiling(target.shift.GetRemainingWorkingTime());
        time.ShowTime(left);
        FollowWorld(target.Node.WorldPosition + new Vector3(0, OverHead, 0));
    }
}
