using Tollaven.Engine;
using static Tollaven.GameTaskTypes.TaskType;

namespace Tollaven;

/// <summary>Keeps the three sets of tasks, tells them what has happened and lets their time run out.</summary>
public sealed class GameTaskManager : Component
{
    const double CheckInterval = 1;

    public readonly DailyTasks dailyTasks = new();
    public readonly WeeklyTasks weeklyTasks = new();
    public readonly Achievements achievements = new();
    readonly Throttle checks = new(CheckInterval);
    /// <summary>Counting the free places for furniture is dear, so it is done at the start and after each piece.</summary>
    bool mayBeFurnished = true;

    public GameTaskManager() => Sets = [dailyTasks, weeklyTasks, achievements];

    public TemporaryTasks[] Sets { get; }
    /// <summary>The set of the place where the player is.</summary>
    public TemporaryTasks AtHand => PlayerVisit.IsInside ? achievements : dailyTasks;

    /// <summary>The station's own tasks begin once the casino's owner has told his story; the casino's always count.</summary>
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

    /// <summary>Nobody is left with a task that he has outgrown: the whole team is his for good, or every place is furnished.</summary>
    void CompleteUnavailableTasks()
    {
        if (ActiveSet<Worker>.First(worker => !worker.shift.workForever) == null)
            UpdateTasks(HireWorker, int.MaxValue);
        if (mayBeFurnished && !Catalogue.Items.Any(CanBeAdded))
            UpdateTasks(PlaceStationFurniture, int.MaxValue);
        mayBeFurnished = false;
    }

    static bool CanBeAdded(OrderItemData item) =>
        item.furnitureType != null && item.levelToOrder <= The.Stars.level && !StationCapacity.IsFull(item);

    public void UpdateTasks(GameTaskTypes.TaskType taskType, int amount)
    {
        mayBeFurnished |= taskType == PlaceStationFurniture;
        using var _ = StationPreferenceBatch.BeginDeferred();
        foreach (var set in Sets)
            set.AddProgress(taskType, amount);
    }
}
