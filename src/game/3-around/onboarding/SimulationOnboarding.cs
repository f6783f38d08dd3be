using Tollaven.Engine;

namespace Tollaven;

/// <summary>Decides who leads the player: the steps of the first day one after the other, and then whichever lesson wants to.</summary>
public sealed class SimulationOnboarding(Guidance guidance) : Singleton<SimulationOnboarding>
{
    public const string SaveKey = "CurrentTutorialIndex";
    const int StagesInALesson = 100;

    /// <summary>The steps of the first day. Saved games hold a place in this list.</summary>
    public readonly List<SimulationTutorial> tutorials = [];
    /// <summary>Of two that want to guide, the earlier one does.</summary>
    public readonly List<SimulationTutorial> lessons = [];
    SimulationTutorial? presentationOwner;

    public Guidance Guidance => guidance;
    public int CurrentTutorialIndex { get; private set; }
    public bool HasUnfinishedTutorial => CurrentTutorialIndex < tutorials.Count;

    public SimulationTutorial? Current =>
        HasUnfinishedTutorial ? tutorials[CurrentTutorialIndex] : lessons.Find(static lesson => lesson.IsGuiding);

    /// <summary>Another number for every step and every stage of a lesson; −1 while nobody guides.</summary>
    public int GuidanceStage =>
        HasUnfinishedTutorial ? CurrentTutorialIndex
        : Current is { } lesson ? tutorials.Count + 1 + StagesInALesson * lessons.IndexOf(lesson) + lesson.StageIndex : -1;

    /// <summary>The helper's panel is on the screen.</summary>
    public static bool LessonCardUp => Active?.Guidance.Presentation.helper.Active == true;

    /// <summary>The player is with the casino's owner, or in his house.</summary>
    public static bool IsAway => UIComponents.HelperSilenced.Any || PlayerVisit.IsVisiting;

    /// <summary>The player is at a counter, or has a nozzle, a gun or a plug in his hand.</summary>
    public static bool IsServing => The.Player.IsAtServicePoint || HandTool.Carried != null;

    /// <summary>Something new would interrupt nothing.</summary>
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

        var current = IsAway || The.Day.IsOver || OnboardingModalScope.IsBlocked ? null : Current;
        if (current != presentationOwner)
            guidance.ResetWorldFocus();
        presentationOwner = current;
        current?.Do();
    }

    /// <summary>Nobody begins while another one guides, but the one who guides may stop.</summary>
    void TickLessons()
    {
        foreach (var lesson in lessons)
        {
            if (HasUnfinishedTutorial || Current is not { } guide || guide == lesson)
                lesson.TickAvailability();
        }
    }

    public bool CanGuideIndependentTutorial(SimulationTutorial lesson) => !IsAway && (Current ?? lesson) == lesson;

    /// <summary>A step says that it is done. Only the current one is heard.</summary>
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
