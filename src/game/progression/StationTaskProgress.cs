namespace Tollaven;

/// <summary>Where the game reports what the tasks count.</summary>
public static class StationTaskProgress
{
    public static void RecordIncome(float amount) { }
    public static void Record(GameTaskTypes.TaskType type, int amount) { }
}
