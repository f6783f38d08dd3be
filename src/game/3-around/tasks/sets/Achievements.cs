using Tollaven.Engine;

namespace Tollaven;

/// <summary>The casino's tasks, which start again every 24 hours. They pay chips, and count even during the casino's story.</summary>
public sealed class Achievements() : TemporaryTasks("casino", "casino_daily_task", $"{Key}_ExpiresUtc", TimeSpan.FromDays(1))
{
    const string Key = "CasinoDailyTasksV1";

    public override string giftIcon => "Chips";
    public override bool IsCounting => true;

    protected override GameTaskData[] Scheduled => TaskTable.Casino;

    protected override string EntryKey(GameTaskData task, int slot) => $"{Key}_{task.taskType}_{task.targetAmount}";
    protected override void Grant(int count, Element? from) => The.Chips.IncreaseCurrencyAndSave(count, RewardSource, from);
}
