namespace Tollaven;

/// <summary>Tasks of the station that follow a schedule. Each period brings the next list of tasks, and the last list repeats.</summary>
public abstract class ScheduledTasks(string name, string tasksSaveKey, string countKey, TimeSpan length, GameTaskData[][] schedule)
    : TemporaryTasks(name, $"{name}_task", $"{tasksSaveKey}_Expires", length)
{
    readonly string periodKey = countKey + tasksSaveKey;

    /// <summary>Counted from 1.</summary>
    int Period => Game.Store.Get(periodKey, 1, 1, int.MaxValue - 1);
    public override bool IsCounting => GameTaskManager.StationTasksUnlocked;

    protected override GameTaskData[] Scheduled => schedule[Math.Min(Period, schedule.Length) - 1];

    protected override string EntryKey(GameTaskData task, int slot) => $"{tasksSaveKey}_{slot}";
    protected override DateTime AsSaved(DateTime utc) => utc.ToLocalTime();

    protected override bool NextPeriod(bool hasEnded)
    {
        Game.Store.Set(periodKey, hasEnded ? Period + 1 : Period);
        return hasEnded;
    }
}
