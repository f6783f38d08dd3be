using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Decides which lesson runs: first the steps of the first day, one after the other, then the first other lesson with something to show.
/// </summary>
public sealed class SimulationOnboarding(Guidance guidance) : Singleton<SimulationOnboarding>
{
    public const string SaveKey = "CurrentTutorialIndex";
    const int StagesInALesson = 100;

    /// <summary>The steps of the first day. Saved games contain an index into this list.</summary>
    public readonly List<SimulationTutorial> tutorials = [];
    /// <summary>All other lessons, by priority: if several have something to show, the first one guides.</summary>
    public readonly List<SimulationTutorial> lessons = [];
    int lastStage = -1; // the GuidanceStage that last showed something

    public Guidance Guidance => guidance;
    public int CurrentTutorialIndex { get; private set; }
    public bool HasUnfinishedTutorial => CurrentTutorialIndex < tutorials.Count;

    public SimulationTutorial? Current =>
        HasUnfinishedTutorial ? tutorials[CurrentTutorialIndex] : lessons.Find(static lesson => lesson.IsGuiding);

    /// <summary>A different number for each step and for each stage of a lesson. −1 if nothing guides.</summary>
    public int GuidanceStage =>
        HasUnfinishedTutorial ? CurrentTutorialIndex
        : Current is { } lesson ? tutorials.Count + 1 + StagesInALesson * lessons.IndexOf(lesson) + lesson.StageIndex : -1;

    public static bool LessonCardUp => Active?.Guidance.Presentation.helper.Active == true;

    /// <summary>
    /// True during the story of the casino's first visit, and while the player is in the casino or on the way there or back.
    /// </summary>
    public static bool IsAway => UIComponents.HelperSilenced.Any || PlayerVisit.IsVisiting;

    /// <summary>True while the player is at a counter, or holds a nozzle, a spray gun or a plug.</summary>
    public static bool IsServing => The.Player.IsAtServicePoint || HandTool.Carried != null;

    /// <summary>True if a new lesson wouldn't interrupt the player.</summary>
    public static bool ReadyToBegin => !OnboardingModalScope.AnyModalOpen && The.Player.IsFree
        && !The.Player.controller.IsHeldStill && !The.Player.HoldsItem;

    protected override void Created()
    {
        base.Created();
        CurrentTutorialIndex = App.Store.Get(SaveKey, 0, 0, tutorials.Count);
    }

    protected override void Started() => ReportStart();

    protected override void Update()
    {
        guidance.HideGuidance();
        if (!StationOpening.IsOver)
            return;
        TickLessons();

        var isElsewhere = IsAway || The.Day.IsOver;
        var current = isElsewhere ? null : Current;
        if (current == null || OnboardingModalScope.IsBlocked)
        {
            // After a customer or a window, the view only turns to the same thing again if it hadn't reached it before.
            if (isElsewhere || !guidance.Focus.HasArrived)
                guidance.ResetWorldFocus();
            return;
        }
        if (GuidanceStage != lastStage)
            guidance.ResetWorldFocus();
        lastStage = GuidanceStage;
        current.Do();
    }

    /// <summary>
    /// Lets lessons begin or end. After the first day, a lesson that guides is the only one updated, so no other can begin.
    /// </summary>
    void TickLessons()
    {
        foreach (var lesson in lessons)
        {
            if (HasUnfinishedTutorial || Current is not { } guide || guide == lesson)
                lesson.TickAvailability();
        }
    }

    public bool CanGuideIndependentTutorial(SimulationTutorial lesson) => !IsAway && (Current ?? lesson) == lesson;

    /// <summary>Completes a step and begins the next one. Does nothing unless this is the current step.</summary>
    public void NextTutorial(SimulationTutorial tutorial)
    {
        if (!HasUnfinishedTutorial || tutorial != Current)
            return;
        using var _ = StationPreferenceBatch.Begin();
        LogManager.SendOnboarding(ProgressionStatus.Complete, tutorial.StepId);
        GoTo(CurrentTutorialIndex + 1);
        if (!HasUnfinishedTutorial)
            LogManager.SendOnboarding(ProgressionStatus.Complete);
        ReportStart();
    }

    public void GoTo(int index)
    {
        CurrentTutorialIndex = Math.Clamp(index, 0, tutorials.Count);
        App.Store.Set(SaveKey, CurrentTutorialIndex);
        StationPreferenceBatch.Save();
    }

    void ReportStart()
    {
        if (!HasUnfinishedTutorial)
            return;
        LogManager.SendOnboarding(ProgressionStatus.Start);
        LogManager.SendOnboarding(ProgressionStatus.Start, Current!.StepId);
    }
}
