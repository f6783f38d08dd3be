namespace Tollaven;

/// <summary>
/// A task: do something a number of times and get a gift. If the task is about money, the target is in dollars and the progress in cents.
/// </summary>
public sealed record GameTaskData(GameTaskTypes.TaskType taskType, int targetAmount, int giftCount)
{
    public int currentAmount;
    public bool isClaimed;

    public string information => TaskTable.Describe(taskType, targetAmount);
    public bool TracksCash => taskType == GameTaskTypes.TaskType.CashRegister;
    public int ProgressTarget => TracksCash ? targetAmount * 100 : targetAmount;
    public float ProgressRatio => Math.Clamp((float)currentAmount / Math.Max(ProgressTarget, 1), 0, 1);
    public bool IsComplete => currentAmount >= ProgressTarget;
    /// <summary>True if the task is finished and its gift hasn't been claimed yet.</summary>
    public bool IsReady => IsComplete && !isClaimed;
    public string ProgressText => TracksCash
        ? $"{StationCurrencyFormatter.FullCents(currentAmount)}/{StationCurrencyFormatter.FullCents(ProgressTarget)}"
        : $"{currentAmount} / {targetAmount}";
}
