using Tollaven.Engine;

namespace Tollaven;

/// <summary>The station's tasks for seven days. They pay energy.</summary>
public sealed class WeeklyTasks() : ScheduledTasks("weekly", "WeeklyTasks", "CurrentWeekCount", TimeSpan.FromDays(7), TaskTable.Weeks)
{
    public override string giftIcon => "Energy";

    protected override void Grant(int count, Element? from) => The.Energy.IncreaseCurrencyAndSave(count, RewardSource, from);
}
