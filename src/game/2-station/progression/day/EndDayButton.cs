using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows at closing time. While somebody still waits, it turns the player to him; once all are served, it breathes.</summary>
public sealed class EndDayButton : StationButton
{
    const string Hint = "end_day_pending_jobs";

    readonly EndDayPendingJobs pendingJobs = new();
    readonly Action endDay;

    public EndDayButton(Action endDay) : base("END DAY")
    {
        this.endDay = endDay;
        TextSize = 34;
        Active = false;
        Key = "end day";
        Clicked.Add(Ask);
        Add(new EachFrame(Breathe));
    }

    public void Show()
    {
        Deeds.Tell(new EndDayOffered(The.Day.day));
        pendingJobs.Clear();
        Active = true;
    }

    // Its own size is for the press, so its place breathes for it.
    void Breathe() => ((Element)Parent!).Zoom = DayNightCycle.AllServiceDone ? 1.03f + 0.03f * MathF.Sin(4.2f * (float)App.Real.Now) : 1;

    void Ask()
    {
        if (The.Day.IsChanging)
            return;
        Vibrations.Light();
        if (DayNightCycle.AllServiceDone)
        {
            Deeds.Tell(new HintTaken(Hint));
            endDay();
            return;
        }
        Deeds.Tell(new EndDayRefused(The.Day.day));
        pendingJobs.PointAtNext();
        Deeds.Tell(new HintGiven(Hint));
    }
}
