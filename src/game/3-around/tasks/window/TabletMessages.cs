using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>The tablet's page with all tasks that aren't claimed yet.</summary>
sealed class TabletMessages : TabletPage
{
    const float BarWidth = 1000, BarHeight = 22;

    readonly Scroll list;
    readonly Element nothing;
    readonly List<(GameTaskData Task, Label Progress, Panel Bar)> messageLines = [];

    public TabletMessages() : base("Messages", "Messages")
    {
        list = Add(new Scroll(new Column { Gap = 16, Padding = new(4, 4, 4, 12) }) { WheelStep = 140 }.Put(0, 99, 1450, 830));
        nothing = Add(new Element("No messages").Put(0, 103, 1450, 124));
        nothing.Add(new Panel(White));
        nothing.Add(Icon("Check")).Put(34, 32, 60, 60);
        nothing.Add(new Label("No station task updates right now", Text(28, NavInk))).Put(130, 20, 1270, 84);
    }

    protected override void RefreshLiveData()
    {
        var open = The.Tasks.Sets.Where(set => set.IsCounting).SelectMany(set => set.Tasks).Where(task => !task.isClaimed).ToList();
        if (!messageLines.Select(line => line.Task).SequenceEqual(open, ReferenceEqualityComparer.Instance))
        {
            list.Content.DestroyChildren();
            messageLines.Clear();
            open.ForEach(AddLine);
        }
        nothing.Active = messageLines.Count == 0;
        foreach (var (task, progress, bar) in messageLines)
        {
            progress.Text = task.ProgressText;
            (bar.Active, bar.Width) = (task.ProgressRatio > 0, Geometry.Lerp(BarHeight, BarWidth, task.ProgressRatio));
        }
    }

    void AddLine(GameTaskData task)
    {
        var line = list.Content.Add(new Element(task.information) { Height = 124 });
        line.Add(new Panel(White));
        line.Add(Icon(TaskTable.IconOf(task.taskType))).Put(30, 26, 68, 72);
        line.Add(new Label(task.information, Text(28, Ink))).Put(130, 20, 1000, 44);
        line.Add(new Panel(PaleBlue with { Radius = BarHeight / 2 })).Put(130, 74, BarWidth, BarHeight);
        var bar = line.Add(new Panel(new(BarHeight / 2, new Coat(0, "#56A8FF", Blue)))).Put(130, 74, BarWidth, BarHeight);
        messageLines.Add((task, line.Add(new Label("", Text(28, NavInk, Align.End))).Put(1150, 20, 256, 84), bar));
    }
}
