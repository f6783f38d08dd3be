using Tollaven.Engine;

namespace Tollaven;

/// <summary>The station's tasks for 24 hours. They pay stars.</summary>
public sealed class DailyTasks() : ScheduledTasks("daily", "DailyTasks", "CurrentDayCount", TimeSpan.FromDays(1), TaskTable.Days)
{
    public override string giftIcon => "Star";

    protected override void Grant(int count, Element? from) => The.Stars.IncreaseExp(count, source: RewardSource, uiOrigin: from);
}
