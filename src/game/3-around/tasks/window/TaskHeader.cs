using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows the title of the open set and how much time is left.</summary>
public sealed class TaskHeader : Element
{
    readonly Label title, subtitle;
    readonly LocalizedText countdown;
    readonly Element time;
    TemporaryTasks? set;
    long shownMinutes;

    public TaskHeader() : base("Header")
    {
        this.On(Style.Header);
        Add(new IconView("Crown")).Put(22, 14, 108, 98);
        title = Add(new Label("", StationUITheme.TextOn(Style.Header, 56) with { Across = Align.Start, Lines = 1 })).Put(151, 9, 570, 66);
        subtitle = Add(new Label("", StationUITheme.Text(TextRole.Body, light: true, 25) with { Across = Align.Start }))
            .Put(151, 78, 570, 34);
        countdown = new("", StationUITheme.Text(TextRole.Body, size: 31) with { LeastSize = 20, Lines = 1 }) { Grow = 1 };
        var clock = new IconView("Clock") { Width = 40 };
        time = Add(new Row("Time") { Padding = new(12, 9, 16, 12), Gap = 10, Content = { clock, countdown } })
            .On(Style.Card).Put(734, 32, 272, 62);
        Add(new ChipPile()).Put(1020, 18, 122, 98);
        Add(new EachFrame(ChangeTime));
    }

    public void Show(TaskTab tab)
    {
        (title.Text, subtitle.Text) = (tab.Title, tab.Subtitle);
        set = tab.Set;
        shownMinutes = -1;
        ChangeTime();
    }

    void ChangeTime()
    {
        time.Active = set?.remainingTime != null;
        if (set?.remainingTime is not { } left || (long)left.TotalMinutes == shownMinutes)
            return;
        shownMinutes = (long)left.TotalMinutes;
        if (set.Length.Days > 1)
            countdown.Set("{0}d {1}h {2}m", left.Days, $"{left.Hours:00}", $"{left.Minutes:00}");
        else
            countdown.Set("{0}h {1}m", $"{(long)left.TotalHours:00}", $"{left.Minutes:00}");
    }
}
