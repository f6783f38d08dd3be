using Tollaven.Engine;

namespace Tollaven;

/// <summary>The HUD's button for the tasks window. It shows the next task of the day or, in the casino, of the casino.</summary>
public sealed class GameTaskCornerPanel : Element
{
    const float TextFrom = 83, TextTo = 320;
    const float LeastCount = 47, MostCount = 140;

    static readonly Finish arrow =
        new(21, new(0, "#BA772C66") { Down = 2 }, new(0, "#FFFFFF", "#E5AA4B"), new(1.8f, "#FFFDF5", "#FFEDCB"));

    readonly GameTaskManager manager;
    readonly Button pill;
    readonly PictureView tile;
    readonly Element inProgress, dot;
    readonly Label information, count, done;
    readonly Meter bar;
    TemporaryTasks? shown;

    public GameTaskCornerPanel(GameTaskManager manager, Action open) : base("Task pill")
    {
        this.manager = manager;
        pill = Add(new Button(open, "Tasks") { Active = false, HitMargin = 8 });
        pill.Add(new ButtonFeel(pill, pill.Add(new Panel(HudSurfaces.TaskPill))));
        tile = pill.Add(new PictureView { Sizing = Sizing.Visible }).Put(16, 5, 52, 56);
        inProgress = pill.Add(new Element("In progress"));
        information = inProgress.Add(new Label("", Words(18))).Put(TextFrom, 8, 239, 26);
        count = inProgress.Add(new Label("", Words(20) with { Across = Align.End }));
        bar = inProgress.Add(new Meter(Meter.Filler.Blue, onPaper: true));
        done = pill.Add(new Label("All tasks done!", Words(20))).Put(TextFrom, 8, 239, 50);
        pill.Add(new Panel(arrow)).Put(329, 13, 42, 42);
        pill.Add(new Chevron("#914710")).Put(340, 23, 22, 22);
        dot = pill.Add(new Badge { Size = new(26) });
        pill.Add(new ButtonKey(pill, "tasks"));
        pill.Clicked.Add(() => dot.Active = false);
        foreach (var set in manager.Sets)
        {
            set.Changed.Add(task =>
            {
                dot.Active = task.IsReady || dot.Active && AnyGiftReady;
                UpdateInformation();
            });
            set.Renewed.Add(() =>
            {
                dot.Active = AnyGiftReady;
                UpdateInformation();
            });
        }
        Add(new EachFrame(Follow));
    }

    public Element Pill => pill;

    bool AnyGiftReady => manager.Sets.Any(set => set.HasGiftReady);

    static TextStyle Words(float size) => StationUITheme.Hud(size, StationUITheme.HudInk);

    void Follow()
    {
        if (shown != manager.CurrentSet)
            UpdateInformation();
        pill.Active = manager.CurrentSet.IsCounting && !UIComponents.ActionsHeld.Any && !OnboardingModalScope.BlocksTaskHud;
    }

    /// <summary>A finished task stays, with a full bar, until its gift is claimed.</summary>
    void UpdateInformation()
    {
        shown = manager.CurrentSet;
        tile.Picture = StationUITheme.Icon(shown == manager.achievements ? "Chips" : "Clipboard");
        var task = shown.Tasks.FirstOrDefault(each => !each.isClaimed);
        inProgress.Active = task != null;
        done.Active = task == null;
        if (task == null)
            return;
        information.Text = task.information;
        count.Text = task.ProgressText;
        var width = Math.Clamp(MathF.Ceiling(count.Style.Measure(count.Text).X), LeastCount, MostCount);
        count.Put(TextTo - width, 33, width, 27);
        bar.Put(TextFrom, 39, TextTo - width - 14 - TextFrom, 16).Share = task.ProgressRatio;
    }
}
