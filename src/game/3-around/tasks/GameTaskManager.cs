using Tollaven.Engine;
using static Tollaven.GameTaskTypes.TaskType;

namespace Tollaven;

/// <summary>Keeps the three sets of tasks, adds progress to them, and renews them when their time is up.</summary>
public sealed class GameTaskManager : Component
{
    const double CheckInterval = 1;

    public readonly DailyTasks dailyTasks = new();
    public readonly WeeklyTasks weeklyTasks = new();
    public readonly Achievements achievements = new();
    readonly Throttle checks = new(CheckInterval);
    /// <summary>
    /// True if the free places for furniture have to be counted. That is slow, so it only happens at the start and after each new piece.
    /// </summary>
    bool mustCountRoom = true;

    public GameTaskManager() => Sets = [dailyTasks, weeklyTasks, achievements];

    public TemporaryTasks[] Sets { get; }
    /// <summary>The casino's tasks while the player is in the casino, otherwise the tasks of the day.</summary>
    public TemporaryTasks CurrentSet => PlayerVisit.IsInside ? achievements : dailyTasks;

    /// <summary>True once the casino's story is finished. Before that, only the casino's own tasks count.</summary>
    public static bool StationTasksUnlocked => !StationTasksHeld.Any;
    public static readonly Holds StationTasksHeld = Game.Holds();

    protected override void Created()
    {
        foreach (var set in Sets)
            set.LoadTasks();
    }

    protected override void Update()
    {
        if (!checks.Allows(App.Real))
            return;
        foreach (var set in Sets)
            set.UpdateRemainingTime();
        if (StationTasksUnlocked && StationOpening.StationReady)
            CompleteUnavailableTasks();
    }

    /// <summary>
    /// Completes tasks that have become impossible: hiring, once all workers are hired for good, and placing furniture, once there is no
    /// room.
    /// </summary>
    void CompleteUnavailableTasks()
    {
        if (ActiveSet<Worker>.First(worker => !worker.shift.workForever) == null)
            UpdateTasks(HireWorker, int.MaxValue);
        if (mustCountRoom && !Catalogue.Items.Any(CanBeAdded))
            UpdateTasks(PlaceStationFurniture, int.MaxValue);
        mustCountRoom = false;
    }

    static bool CanBeAdded(OrderItemData item) =>
        item.furnitureType != null && item.levelToOrder <= The.Stars.level && !StationCapacity.IsFull(item);

    public void UpdateTasks(GameTaskTypes.TaskType taskType, int amount)
    {
        mustCountRoom |= taskType == PlaceStationFurniture;
        using var _ = StationPreferenceBatch.BeginDeferred();
        foreach (var set in Sets)
            set.AddProgress(taskType, amount);
    }
}
