using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The button that ends the day, shown after closing time. While somebody is still waiting, it turns the player to them. Once everybody has
/// been served, it pulses.
/// </summary>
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
        Add(new EachFrame(Pulse));
    }

    public void Show()
    {
        Deeds.Tell(new EndDayOffered(The.Day.day));
        pendingJobs.Clear();
        Active = true;
    }

    // The button's own zoom shows that it is pressed, so its parent pulses instead.
    void Pulse() => ((Element)Parent!).Zoom = DayNightCycle.AllServiceDone ? 1.03f + 0.03f * MathF.Sin(4.2f * (float)App.Real.Now) : 1;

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
