namespace Tollaven;

/// <summary>A task: so many of one kind of thing, for a gift. Amounts of money are asked for in dollars and counted in cents.</summary>
public sealed record GameTaskData(GameTaskTypes.TaskType taskType, int targetAmount, int giftCount)
{
    public int currentAmount;
    public bool isClaimed;

    public string information => TaskTable.Describe(taskType, targetAmount);
    public bool TracksCash => taskType == GameTaskTypes.TaskType.CashRegister;
    public int ProgressTarget => TracksCash ? targetAmount * 100 : targetAmount;
    public float ProgressRatio => Math.Clamp((float)currentAmount / Math.Max(ProgressTarget, 1), 0, 1);
    public bool IsComplete => currentAmount >= ProgressTarget;
    /// <summary>The task is done, and its gift waits.</summary>
    public bool IsReady => IsComplete && !isClaimed;
    public string ProgressText => TracksCash
        ? $"{StationCurrencyFormatter.FullCents(currentAmount)}/{StationCurrencyFormatter.FullCents(ProgressTarget)}"
        : $"{currentAmount} / {targetAmount}";
}
