using Tollaven.Engine;

namespace Tollaven;

/// <summary>A row of the tasks window: the task, its progress, and its gift with the button to claim it.</summary>
public sealed class GameTasksUI : Element
{
    public const float RowHeight = 119;

    static readonly Finish glow = new(38, new Coat(0, "#FFC933B3") { Softness = 16 });

    readonly Meter fillingBar;
    readonly Label fillingText, claimedText;
    readonly StationButton claimButton;
    readonly Element halo, key;

    public GameTasksUI(GameTaskData task, string giftIcon, Action<GameTasksUI> claim) : base(task.information)
    {
        taskData = task;
        Height = RowHeight;
        this.On(Style.Card);
        Add(new IconView(TaskTable.IconOf(task.taskType))).Put(34, 12, 104, 92);
        Add(new Label(task.information, Words(26))).Put(173, 12, 520, 44);
        // Amounts of money need more room than counts.
        var bar = task.TracksCash ? 250 : 376;
        fillingBar = Add(new Meter(Meter.Filler.Green, onPaper: true)).Put(173, 63, bar, 32);
        fillingText = Add(new Label("", Words(30) with { LeastSize = 19, Lines = 1 })).Put(186 + bar, 58, 508 - bar, 42);
        GiftImage = Add(new IconView(giftIcon)).Put(706, 20, 78, 76);
        Add(new Label($"{task.giftCount}", Words(30))).Put(792, 20, 70, 76);
        halo = Add(new Panel(glow)).Put(872, 10, 242, 100);
        claimButton = Add(new StationButton("CLAIM", Style.Buy, () => claim(this))).Put(880, 15, 226, 86);
        key = claimButton.Add(KeyCap.AtCorner("claim"));
        claimedText = Add(new Label("Claimed", StationUITheme.Text(TextRole.Body, size: 31) with { Colour = StationUITheme.Teal }))
            .Put(876, 17, 234, 84);
    }

    public GameTaskData taskData { get; }
    /// <summary>The gift flies out of this picture.</summary>
    public Element GiftImage { get; }
    /// <summary>Shows the key on the button. Set this for the row that the key claims.</summary>
    public bool ShowsKey { set => key.Active = value; }

    static TextStyle Words(float size) => StationUITheme.Text(TextRole.Body, size: size) with { Across = Align.Start };

    public void RefreshProgress()
    {
        fillingBar.Share = taskData.ProgressRatio;
        fillingText.Text = taskData.ProgressText;
        halo.Active = taskData.IsReady;
        claimButton.Disabled = !taskData.IsReady;
        claimButton.Active = !taskData.isClaimed;
        claimedText.Active = taskData.isClaimed;
    }

    public void PressClaim()
    {
        if (taskData.IsReady)
            claimButton.Click();
    }
}
