using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A set of tasks that lasts for a period of the player's own calendar. However long he stays away, only one period passes, and the
/// next begins when he is back.
/// </summary>
/// <param name="name">What the reports call it.</param>
public abstract class TemporaryTasks(string name, string rewardSource, string timeSaveKey, TimeSpan length)
{
    /// <summary>The end of the period, in UTC; null before the first.</summary>
    DateTime? targetTime;

    public string Name => name;
    public TimeSpan Length => length;
    /// <summary>The tasks of the period, in the order of the table.</summary>
    public GameTaskData[] Tasks { get; private set; } = [];
    /// <summary>Null while its time does not run.</summary>
    public TimeSpan? remainingTime { get; private set; }
    public bool HasGiftReady => Tasks.Any(task => task.IsReady);
    public abstract string giftIcon { get; }
    public abstract bool IsCounting { get; }

    /// <summary>A task has come further or was claimed.</summary>
    public Signal<GameTaskData> Changed { get; } = new();
    /// <summary>There are other tasks: the saved ones, or those of a new period.</summary>
    public Signal Dealt { get; } = new();

    protected string RewardSource => rewardSource;
    protected abstract GameTaskData[] Scheduled { get; }

    /// <summary>What the keys of the task at this place begin with.</summary>
    protected abstract string EntryKey(GameTaskData task, int slot);
    /// <summary>Pays so many of the set's gift, out of a picture of it.</summary>
    protected abstract void Grant(int count, Element? from);

    public void LoadTasks()
    {
        const DateTimeStyles Styles = DateTimeStyles.AllowWhiteSpaces | DateTimeStyles.AssumeLocal | DateTimeStyles.AdjustToUniversal;
        targetTime = DateTime.TryParse(Game.Store.Get(timeSaveKey, ""), CultureInfo.InvariantCulture, Styles, out var end) ? end : null;
        Deal();
        foreach (var (slot, task) in Tasks.Index())
        {
            task.currentAmount = Game.Store.Get(AmountKey(task, slot), 0, 0, task.ProgressTarget);
            task.isClaimed = task.IsComplete && Game.Store.Get(ClaimedKey(task, slot), false);
        }
        Dealt.Raise();
        UpdateRemainingTime();
    }

    /// <summary>Looks at the calendar, and begins the next period when it is time.</summary>
    public void UpdateRemainingTime()
    {
        if (!IsCounting)
            return;
        var now = Game.App.Calendar.Utc;
        if (!(targetTime > now))
            BeginPeriod(now);
        else if (targetTime > now + length)
            EndAt(now + length); // the clock was ahead when it was set
        remainingTime = targetTime - now;
    }

    /// <summary>Begins a period in one write: a crash can't carry old progress into new tasks.</summary>
    void BeginPeriod(DateTime now)
    {
        using var _ = StationPreferenceBatch.Begin();
        var renews = NextPeriod(hasEnded: targetTime != null);
        EndAt(now + length);
        if (!renews)
            return;
        Deal();
        SaveTasks();
        Dealt.Raise();
    }

    void EndAt(DateTime end)
    {
        targetTime = end;
        Game.Store.Set(timeSaveKey, AsSaved(end).ToString("O", CultureInfo.InvariantCulture));
        StationPreferenceBatch.Save();
    }

    /// <summary>True when the period begins with fresh tasks.</summary>
    /// <param name="hasEnded">False when no end was known: it is the first, or the saved one can't be read.</param>
    protected virtual bool NextPeriod(bool hasEnded) => true;

    protected virtual DateTime AsSaved(DateTime utc) => utc;

    void Deal() => Tasks = [.. Scheduled.Select(task => task with { })];

    /// <summary>Every task of this kind gets the whole amount, as far as it needs it.</summary>
    public void AddProgress(GameTaskTypes.TaskType type, int amount)
    {
        if (!IsCounting || amount < 1)
            return;
        UpdateRemainingTime(); // what is done after the end counts for the new period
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

    /// <summary>Takes a task's gift. False when it is not done, taken already, or its time has just run out.</summary>
    public bool Claim(GameTaskData task, Element? from = null)
    {
        UpdateRemainingTime();
        if (!task.IsReady || !Tasks.Contains(task))
            return false;
        // One write: a crash can neither lose the gift nor give it twice.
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
