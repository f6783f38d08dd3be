using Tollaven.Engine;

namespace Tollaven;

/// <summary>What a new owner is shown.</summary>
public sealed class OnboardingArea : Area
{
    const int RentedShopsLevel = 17;

    static SimulationOnboarding? Lessons => SimulationOnboarding.Instance;

    public override DebugOption[] DebugOptions =>
    [
        new("Lessons", "step") { Value = () => Lessons?.CurrentTutorialIndex, SetNumber = index => Lessons?.GoTo((int)index) },
        new("Lessons", "Complete_Onboarding") { Run = () => CompleteAndRestart() },
        new("Lessons", "Level_17_Onboarding_Done") { Run = () => CompleteAndRestart(RentedShopsLevel) },
        new("Lessons", "Repeat_Equipment_Lessons") { Run = () => Startup.Restart(() => StationExpansionOnboarding.Forget(Game.Store)) },
        new("Lessons", "Repeat_Service_Lessons") { Run = () => Startup.Restart(() => StationServiceOnboarding.Forget(Game.Store)) },
    ];

    public override void Reset()
    {
        StationOnboardingFlow.SetUp(Game.Store);
        StationExpansionOnboarding.SetUp(Game.Store);
    }

    public override void Start(Scene lasting)
    {
        UIComponents.Guided.While(static () => Lessons?.Current != null);
        OnboardingModalScope.Wanted.While(static view => Lessons?.Current?.AllowsScreen(view) == true);
        StationOnboardingFlow.HoldBack();
        StationOnboardingFlow.Listen();
        StationExpansionOnboarding.HoldBack();
        StationExpansionOnboarding.Listen();
        StationServiceOnboarding.Listen();
    }

    public override void SkipLessons(Store store)
    {
        StationOnboardingFlow.SaveCompleted(store);
        store.Set(StationEndDayOnboarding.SaveKey, true);
        StationExpansionOnboarding.SaveCompleted(store);
        StationServiceOnboarding.SaveCompleted(store);
    }

    static void CompleteAndRestart(int? level = null)
    {
        if (!StationOpening.StationReady || Lessons == null)
            return;
        if (level != null)
            The.Stars.JumpToLevel(level.Value);
        CasinoIntroCoordinator.SaveCompleted();
        Startup.Restart(() =>
        {
            Startup.SkipLessons(Game.Store);
            Game.Store.Save();
        });
    }
}
