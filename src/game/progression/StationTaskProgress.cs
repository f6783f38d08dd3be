namespace Tollaven;

/// <summary>Where the game reports what the tasks count.</summary>
public static class StationTaskProgress
{
    public static void RecordIncome(float amount) { }
}
