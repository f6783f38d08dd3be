using System.Globalization;

namespace Tollaven;

/// <summary>Where the game reports what the tasks count.</summary>
public static class StationTaskProgress
{
    const string VisitDayKey = "StationTaskVisitDay";

    public static void Record(GameTaskTypes.TaskType type, int amount)
    {
        if (amount > 0)
            SimulationSceneComponents.Instance?.gameTaskManager.UpdateTasks(type, amount);
    }

    /// <summary>What a customer paid. Tasks count it in cents.</summary>
    public static void RecordIncome(float amount)
    {
        if (amount > 0 && float.IsFinite(amount))
            Record(GameTaskTypes.TaskType.CashRegister,
                (int)Math.Round(Math.Min(amount * 100.0, int.MaxValue), MidpointRounding.AwayFromZero));
    }

    /// <summary>The first visit of each day by the player's own calendar counts.</summary>
    public static void RecordDailyVisit()
    {
        var today = Game.App.Calendar.Local.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        if (SimulationSceneComponents.Instance == null || !GameTaskManager.StationTasksUnlocked || Game.Store.Get(VisitDayKey, "") == today)
            return;
        Game.Store.Set(VisitDayKey, today);
        Record(GameTaskTypes.TaskType.EnterGame, 1);
    }
}
