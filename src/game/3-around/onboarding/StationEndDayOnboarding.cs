namespace Tollaven;

/// <summary>Points at the END DAY button when all customers are served, until the player has ended their first day.</summary>
public sealed class StationEndDayOnboarding : SimulationTutorial
{
    public const string SaveKey = FirstDay.Prefix + "EndDayCompleted";

    public static bool HasCompleted => Game.Store.Get(SaveKey, false);
    public override string StepId => "EndDay";
    public override bool IsGuiding => !HasCompleted && The.Day.JobsDone && !The.Player.IsAtServicePoint;

    protected override void Enabled()
    {
        DayNightCycle.dayEnded.Add(Begin);
        DayNightCycle.dayStarted.Add(Complete);
    }

    protected override void Disabled()
    {
        DayNightCycle.dayEnded.Remove(Begin);
        DayNightCycle.dayStarted.Remove(Complete);
    }

    public override void Do() =>
        The.Guidance.UI(The.Day.EndButton, "END YOUR DAY",
            "All customers have left. Tap END DAY to finish your shift and see today's results.");

    void Begin()
    {
        if (!HasCompleted)
            LogManager.SendOnboarding(ProgressionStatus.Start, StepId);
    }

    // Runs inside the batch that begins the next day, so it needs no Save of its own.
    void Complete()
    {
        if (HasCompleted)
            return;
        App.Store.Set(SaveKey, true);
        LogManager.SendOnboarding(ProgressionStatus.Complete, StepId);
    }
}
