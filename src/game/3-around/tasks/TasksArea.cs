using Tollaven.Engine;

namespace Tollaven;

/// <summary>The tasks of the day, of the week and of the casino.</summary>
public sealed class TasksArea : Area, IOnTablet
{
    const string Window = "tasks";

    public override KeyBinding[] Keys =>
    [
        new("tasks", "T"),
        new("daily tasks", "1") { In = Window },
        new("weekly tasks", "2") { In = Window },
        new("casino tasks", "3") { In = Window },
        new("claim", "E", "Return") { In = Window },
        new("tasks above", "W", "Up") { In = Window },
        new("tasks below", "S", "Down") { In = Window },
    ];

    public TabletEntry[] TabletEntries =>
    [
        new("Messages", "Messages", 30) { IsLink = true, Shown = Shops.Station, Page = () => new TabletMessages() },
    ];

    public override DebugOption[] DebugOptions =>
    [
        new("Tasks", "Finish_Tasks") { Run = FinishAll },
        new("Tasks", "task") { Set = FinishKind },
    ];

    public override void Start(Scene lasting) => StationTaskProgress.Listen();

    static void FinishAll()
    {
        foreach (var type in Enum.GetValues<GameTaskTypes.TaskType>())
            StationTaskProgress.Record(type, int.MaxValue);
    }

    static void FinishKind(string name)
    {
        if (Enum.TryParse<GameTaskTypes.TaskType>(name, ignoreCase: true, out var type))
            StationTaskProgress.Record(type, int.MaxValue);
        else
            Game.Log.Warning($"[Debug] No task counts \"{name}\".");
    }
}
