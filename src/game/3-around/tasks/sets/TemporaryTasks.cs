using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A set of tasks for a period of real time, such as a week. However long the player stays away, only one period passes, and the next one
/// begins when they are back.
/// </summary>
/// <param name="name">Name in the reports.</param>
public abstract class TemporaryTasks(string name, string rewardSource, string timeSaveKey, TimeSpan length)
{
    /// <summary>End of the period, in UTC. Null before the first one.</summary>
    DateTime? targetTime;

    public string Name => name;
    public TimeSpan Length => length;
    public GameTaskData[] Tasks { get; private set; } = [];
    /// <summary>Null until the set begins to count.</summary>
    public TimeSpan? remainingTime { get; private set; }
    public bool HasGiftReady => Tasks.Any(task => task.IsReady);
    public abstract string giftIcon { get; }
    public abstract bool IsCounting { get; }

    /// <summary>Raised when a task makes progress or is claimed.</summary>
    public Signal<GameTaskData> Changed { get; } = new();
    /// <summary>Raised when the tasks are replaced, by the saved ones or by those of a new period.</summary>
    public Signal Renewed { get; } = new();

    protected string RewardSource => rewardSource;
    protected abstract GameTaskData[] Scheduled { get; }

    /// <summary>Start of the keys under which this task is saved.</summary>
    protected abstract string EntryKey(GameTaskData task, int slot);
    /// <summary>Pays this amount of the set's gift. On the screen, it flies out of the given element.</summary>
    protected abstract void Grant(int count, Element? from);

    public void LoadTasks()
    {
        const DateTimeStyles Styles = DateTimeStyles.AllowWhiteSpaces | DateTimeStyles.AssumeLocal | DateTimeStyles.AdjustToUniversal;
        targetTime = DateTime.TryParse(Game.Store.Get(timeSaveKey, ""), CultureInfo.InvariantCulture, Styles, out var end) ? end : null;
        CreateTasks();
        foreach (var (slot, task) in Tasks.Index())
        {
            task.currentAmount = Game.Store.Get(AmountKey(task, slot), 0, 0, task.ProgressTarget);
            task.isClaimed = task.IsComplete && Game.Store.Get(ClaimedKey(task, slot), false);
        }
        Renewed.Raise();
        UpdateRemainingTime();
    }

    /// <summary>Begins the next period if the current one is over.</summary>
    public void UpdateRemainingTime()
    {
        if (!IsCounting)
            return;
        var now = Game.App.Calendar.Utc;
        if (!(targetTime > now))
            BeginPeriod(now);
        else if (targetTime > now + length)
            EndAt(now + length); // the computer's clock was ahead when the end was saved
        remainingTime = targetTime - now;
    }

    /// <summary>Begins a period in a single write, so that a crash can't carry old progress into new tasks.</summary>
    void BeginPeriod(DateTime now)
    {
        using var _ = StationPreferenceBatch.Begin();
        var renews = NextPeriod(hasEnded: targetTime != null);
        EndAt(now + length);
        if (!renews)
            return;
        CreateTasks();
        SaveTasks();
        Renewed.Raise();
    }

    void EndAt(DateTime end)
    {
        targetTime = end;
        Game.Store.Set(timeSaveKey, AsSaved(end).ToString("O", CultureInfo.InvariantCulture));
        StationPreferenceBatch.Save();
    }

    /// <summary>Returns true if the period begins with new tasks.</summary>
    /// <param name="hasEnded">
    /// False if the end of the last period is unknown, because there was none or the saved one can't be read.
    /// </param>
    protected virtual bool NextPeriod(bool hasEnded) => true;

    protected virtual DateTime AsSaved(DateTime utc) => utc;

    void CreateTasks() => Tasks = [.. Scheduled.Select(task => task with { })];

    /// <summary>Adds the amount to every task of this kind, up to its target.</summary>
    public void AddProgress(GameTaskTypes.TaskType type, int amount)
    {
        if (!IsCounting || amount < 1)
            return;
        UpdateRemainingTime(); // anything done after the end counts for the new period
        foreach (var task in Tasks)
        {
            if (task.taskType != type || task.IsComplete)
                continue;
            task.currentAmount += Math.Min(amount, task.ProgressTarget - task.currentAmount);
            SaveTasks();
            if (task.IsComplete)
                Deeds.Tell(new TaskDone(TaskId(task)));
            Changed.Raise(task);
        }
    }

    /// <summary>
    /// Claims a task's gift. Returns false if the task isn't finished, is already claimed, or has just been replaced by a new period.
    /// </summary>
    public bool Claim(GameTaskData task, Element? from = null)
    {
        UpdateRemainingTime();
        if (!task.IsReady || !Tasks.Contains(task))
            return false;
        // A single write, so that a crash can neither lose the gift nor give it twice.
        using (StationPreferenceBatch.Begin())
        {
            task.isClaimed = true;
            Grant(task.giftCount, from);
            SaveTasks();
        }
        Deeds.Tell(new TaskGiftTaken(TaskId(task), task.giftCount));
        Changed.Raise(task);
        return true;
    }

    void SaveTasks()
    {
        foreach (var (slot, task) in Tasks.Index())
        {
            Game.Store.Set(AmountKey(task, slot), task.currentAmount);
            Game.Store.Set(ClaimedKey(task, slot), task.isClaimed);
        }
        StationPreferenceBatch.Save();
    }

    string TaskId(GameTaskData task) => $"{name}:{task.taskType}:{task.targetAmount}";
    string AmountKey(GameTaskData task, int slot) => EntryKey(task, slot) + (task.TracksCash ? "_EarnedCents" : "_CurrentAmount");
    string ClaimedKey(GameTaskData task, int slot) => EntryKey(task, slot) + "_Claimed";
}
