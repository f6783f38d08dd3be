/*
 * Lists the unclaimed station tasks with their progress. The Watcher calls Refresh every frame,
 * which rebuilds the lines only when the tasks or their order have changed and otherwise just
 * updates texts and meters in place.
 */
using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>What the station asks of the player, and how far he is.</summary>
sealed class TabletMessages : Element
{
    readonly Scroll list;
    readonly Label nothing;
    /// <summary>
    /// One entry for each line on show, in the order of Tasks, with the parts that Refresh has to
    /// update.
    /// </summary>
    readonly List<(GameTaskData Task, Label Progress, Meter Meter)> messageLines = [];

    public TabletMessages() : base("Messages page")
    {
        Add(new Label("Messages", Text(44, Ink))).Put(14, 0, 900, 50);
        list = Add(new Scroll(new Column { Gap = 16, Padding = new(4, 4, 4, 12) }) { WheelStep = 140 }.Put(0, 76, 1450, 850));
        nothing = Add(new Label("No station task updates right now", Plain(28, Muted) with { Across = Align.Centre })).Put(0, 380, 1450, 60);
        Add(new Watcher(this));
    }

    /// <summary>
    /// Looked up anew at each use; throws when there is no SimulationSceneComponents instance.
    /// </summary>
    public static IEnumerable<GameTaskData> Tasks => SimulationSceneComponents.Instance!.gameTaskManager.tasks;

    void Refresh()
    {
        // Claiming a task shortens the right side, so the two differ and the lines are made again.
        if (!messageLines.Select(line => line.Task).SequenceEqual(Tasks.Where(task => !task.isClaimed)))
        {
            // Both are emptied together, because the entries point to labels and meters inside the
            // destroyed lines.
            list.Content.DestroyChildren();
            messageLines.Clear();
            foreach (var task in Tasks.Where(task => !task.isClaimed))
                AddLine(task);
        }
        nothing.Active = messageLines.Count == 0;
        foreach (var (task, progress, meter) in messageLines)
        {
            progress.Text = task.ProgressText;
            meter.Share = task.ProgressRatio;
        }
    }

    /// <summary>
    /// Leaves the progress empty; the loop at the end of Refresh fills it in during the same call.
    /// </summary>
    void AddLine(GameTaskData task)
    {
        var line = list.Content.Add(new Element(task.information) { Height = 124 });
        line.Add(new Panel(White));
        line.Add(new PictureView(StationUITheme.Icon("Clipboard")) { Sizing = Sizing.Visible }).Put(30, 26, 68, 72);
        line.Add(new Label(task.information, Text(28, Ink))).Put(130, 20, 1000, 44);
        var meter = line.Add(new Meter(Meter.Filler.Blue).Put(130, 74, 1000, 22));
        messageLines.Add((task, line.Add(new Label("", Text(28, NavInk, Align.End))).Put(1150, 20, 256, 84), meter));
    }

    sealed class Watcher(TabletMessages page) : Component
    {
        protected override void Update() => page.Refresh();
    }
}
