using Tollaven.Engine;

namespace Tollaven;

/// <summary>The helper's lessons for new owners.</summary>
public sealed class OnboardingArea : Area
{
    static SimulationOnboarding? Lessons => SimulationOnboarding.Active;

    public override DebugOption[] DebugOptions =>
    [
        new("Lessons", "step") { Value = () => Lessons?.CurrentTutorialIndex, SetNumber = index => Lessons?.GoTo((int)index) },
    ];

    public override void Reset()
    {
        // Set here and not in Start, because the reports already read these values in their own Start.
        JourneyAnalytics.PlayedBefore.While(static () => Game.Store.Has(SimulationOnboarding.SaveKey));
        LogManager.LessonsOver.While(static () => Game.Store.Get(SimulationOnboarding.SaveKey, 0) >= StationOnboardingStep.Order.Length);
        FirstDay.SetUp(Game.Store);
        EquipmentLessons.SetUp(Game.Store);
    }

    public override void Start(Scene lasting)
    {
        UIComponents.Guided.While(static () => Lessons?.Current != null);
        OnboardingModalScope.Wanted.While(static view => Lessons?.Current?.AllowsScreen(view) == true);
        FirstDayHolds.Take();
        FirstDayNotes.Listen();
        EquipmentLessons.TakeHolds();
        EquipmentLessons.Listen();
        StationServiceOnboarding.Listen();
    }

    public override void SkipLessons(Store store)
    {
        FirstDay.SaveCompleted(store);
        store.Set(StationEndDayOnboarding.SaveKey, true);
        EquipmentLessons.SaveCompleted(store);
        StationServiceOnboarding.SaveCompleted(store);
    }
}
