using Tollaven.Engine;

namespace Tollaven;

/// <summary>The rows of one set. Finished tasks move to the top, and claimed ones to the bottom.</summary>
public sealed class TaskList : Element
{
    const float Gap = 16;

    readonly TemporaryTasks set;
    readonly ScrollList list = new(Gap);
    readonly List<GameTasksUI> rows = [];

    public TaskList(TemporaryTasks set) : base(set.Name)
    {
        this.set = set;
        Add(list);
        set.Changed.Add(task => Show(rows.Find(row => row.taskData == task)!));
        set.Renewed.Add(Build);
    }

    public Signal Claimed { get; } = new();

    GameTasksUI First => (GameTasksUI)list.Content.Children[0];

    void Build()
    {
        list.Content.DestroyChildren();
        rows.Clear();
        rows.AddRange(set.Tasks.Select(task => list.Content.Add(new GameTasksUI(task, set.giftIcon, Claim))));
        rows.ForEach(Show);
    }

    void Show(GameTasksUI changed)
    {
        changed.RefreshProgress();
        if (changed.taskData.IsComplete)
            changed.Order = changed.taskData.isClaimed ? rows.Count - 1 : 0;
        foreach (var row in rows)
            row.ShowsKey = row == First && row.taskData.IsReady;
    }

    void Claim(GameTasksUI row)
    {
        if (set.Claim(row.taskData, row.GiftImage))
            Claimed.Raise();
    }

    public void ClaimFirst()
    {
        list.Scroll.Show(First);
        First.PressClaim();
    }

    public void Rewind() => list.Scroll.Moved = 0;

    /// <summary>Scrolls down by this many rows.</summary>
    public void Move(int by)
    {
        var from = list.Scroll.Moved;
        list.Tween("move", 0.15, t => list.Scroll.Moved = from + by * (GameTasksUI.RowHeight + Gap) * t);
    }
}
