using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The tasks window. It has a tab for each set, with its remaining time and its list, and the helper comments on the progress.
/// </summary>
public sealed class GameTaskCanvasManager : StationWindow
{
    static readonly Vector2 Room = new(1672, 941); // with the tabs above the paper and the helper below it

    readonly GameTaskManager manager;
    readonly TaskTab[] tabs;
    readonly TaskHeader header;
    readonly TaskHelper helper;
    TaskTab current;
    Hold? held;
    long openedInFrame;

    public GameTaskCanvasManager(GameTaskManager manager) : base("tasks", "", new(1230, 643))
    {
        this.manager = manager;
        Reference = Room / 0.94f;
        Context = ["tasks"];
        Frame.Offset = new(30, 13.5f);
        tabs =
        [
            new(manager.dailyTasks, "DAILY", "Check", "DAILY TASKS", "Keep the station running!"),
            new(manager.weeklyTasks, "WEEKLY", "Calendar", "WEEKLY TASKS", "Big goals bring fresh energy!"),
            new(manager.achievements, "CASINO", "Trophy", "CASINO TASKS", "Play and earn extra chips!"),
        ];
        header = Frame.Add(new TaskHeader()).Put(27, 20, 1176, 127);
        helper = Add(new TaskHelper(manager));
        foreach (var (i, tab) in tabs.Index())
        {
            Frame.Add(tab).Put(55 + 358 * i, -76, 346, 96).Order = 0; // the paper hides their lower edge
            Frame.Add(tab.List).Put(50, 163, 1146, 399);
            tab.Clicked.Add(() => Select(tab));
            tab.List.Claimed.Add(helper.RewardClaimed);
        }
        Frame.Add(new ChipPile()).Put(985, 566, 250, 202);
        CloseButton.Order = Frame.Children.Count - 1;
        current = tabs[0];
        Add(new EachFrame(ReadKeys));
        Closed.Add(ReleasePlayer);
    }

    protected override void Opened()
    {
        openedInFrame = App.Frame;
        held ??= The.Player.playerScript.Hold();
        Select(Array.Find(tabs, tab => tab.Set == manager.CurrentSet)!);
        this.Tween("fade", 0.16, t => Frame.Opacity = t);
        helper.PlayOpen();
        Vibrations.Light();
    }

    void ReleasePlayer()
    {
        held?.Dispose();
        held = null;
        Vibrations.Light();
    }

    void Select(TaskTab chosen)
    {
        current = chosen;
        chosen.Set.UpdateRemainingTime();
        foreach (var tab in tabs)
            tab.Choose(tab == chosen);
        header.Show(chosen);
    }

    // The key that opens the window also closes it, but not with the same press.
    void ReadKeys()
    {
        if (App.Frame == openedInFrame || !ButtonKey.Reach(this))
            return;
        if (App.Input.WasPressed("tasks"))
            Close();
        else if (App.Input.WasPressed("claim"))
            current.List.ClaimFirst();
        else if (App.Input.WasPressed("tasks above"))
            current.List.Move(-1);
        else if (App.Input.WasPressed("tasks below"))
            current.List.Move(1);
    }
}
