namespace Tollaven.Play;

sealed class TaskFacts : IFacts
{
    public Fact[] All =>
    [
        new("tasks", _ => Rows(The.Tasks.dailyTasks)),
        new("weekly", _ => Rows(The.Tasks.weeklyTasks)),
        new("casinotasks", _ => Rows(The.Tasks.achievements)),
        new("claimable", _ => The.Tasks.Sets.Sum(set => set.Tasks.Count(task => task.IsReady))),
        new("case", _ => MoneyRV.RewardAmount),
    ];

    static string Rows(TemporaryTasks set) => string.Join(" | ", set.Tasks.Select(task =>
        $"{task.information}: {task.ProgressText}{(task.isClaimed ? " claimed" : task.IsReady ? " ready" : "")}"));
}
