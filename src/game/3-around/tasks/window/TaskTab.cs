namespace Tollaven;

/// <summary>The tab of one set, with its list. A dot appears if there is a gift that the player hasn't seen yet.</summary>
public sealed class TaskTab : StationButton
{
    readonly Badge dot = new() { Size = new(38), Offset = new(-22, 6) };

    public TaskTab(TemporaryTasks set, string name, string icon, string title, string subtitle) : base(name, Style.Tab)
    {
        Set = set;
        Title = title;
        Subtitle = subtitle;
        Icon = icon;
        IconSize = 48;
        Key = $"{set.Name} tasks";
        HiddenFoot = 18;
        List = new(set);
        Add(dot);
        set.Changed.Add(task => dot.Active |= task.IsReady && !List.IsActive);
        set.Renewed.Add(() => dot.Active = set.HasGiftReady);
    }

    public TemporaryTasks Set { get; }
    public TaskList List { get; }
    public string Title { get; }
    public string Subtitle { get; }

    public void Choose(bool isChosen)
    {
        Selected = List.Active = isChosen;
        if (!isChosen)
            return;
        dot.Active = false;
        List.Rewind();
    }
}
