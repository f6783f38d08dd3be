using Tollaven.Engine;

namespace Tollaven;

/// <summary>Tells every open task that counts it what has happened.</summary>
public sealed class GameTaskManager : Component
{
    /// <summary>Those of today and of this week. Whoever hands them out adds them.</summary>
    public readonly List<GameTaskData> tasks = [];
    /// <summary>One of them has come further.</summary>
    public Signal<GameTaskData> Advanced { get; } = new();

    /// <summary>The station's own tasks begin after the story; the casino's always count.</summary>
    public static bool StationTasksUnlocked => CasinoIntroCoordinator.HasCompleted;

    public void UpdateTasks(GameTaskTypes.TaskType taskType, int amount)
    {
        if (!taskType.IsCasinoTask() && !StationTasksUnlocked)
            return;
        using var _ = StationPreferenceBatch.BeginDeferred();
        foreach (var task in tasks)
        {
            if (task.taskType != taskType || task.isClaimed || task.IsComplete)
                continue;
            task.currentAmount += Math.Min(amount, task.ProgressTarget - task.currentAmount);
            Advanced.Raise(task);
        }
    }
}
