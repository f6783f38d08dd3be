using Tollaven.Engine;

namespace Tollaven;

/// <summary>Keeps the three sets of tasks, tells them what has happened and lets their time run out.</summary>
public sealed class GameTaskManager : Component
{
    const double CheckInterval = 1;

    public readonly DailyTasks dailyTasks = new();
    public readonly WeeklyTasks weeklyTasks = new();
    public readonly Achievements achievements = new();
    double nextCheck;

    public GameTaskManager() => Sets = [dailyTasks, weeklyTasks, achievements];

    public TemporaryTasks[] Sets { get; }
    /// <summary>The set of the place where the player is.</summary>
    public TemporaryTasks AtHand => CasinoSceneTravel.IsInside ? achievements : dailyTasks;

    /// <summary>The station's own tasks begin after the story; the casino's always count.</summary>
    public static bool StationTasksUnlocked => CasinoIntroCoordinator.HasCompleted;

    protected override void Created()
    {
        foreach (var set in Sets)
            set.LoadTasks();
    }

    protected override void Update()
    {
        if (App.Real.Now < nextCheck)
            return;
        nextCheck = App.Real.Now + CheckInterval;
        foreach (var set in Sets)
            set.UpdateRemainingTime();
        // Whoever has the whole team for good can hire nobody any more, and should not be left with that task.
        if (ActiveSet<Worker>.Count() > 0 && ActiveSet<Worker>.First(worker => !worker.shift.workForever) == null)
            UpdateTasks(GameTaskTypes.TaskType.HireWorker, int.MaxValue);
    }

    public void UpdateTasks(GameTaskTypes.TaskType taskType, int amount)
    {
        using var _ = StationPreferenceBatch.BeginDeferred();
        foreach (var set in Sets)
            set.AddProgress(taskType, amount);
    }
}
