namespace Tollaven;

/// <summary>The developers' panel (F1). Releases don't have it.</summary>
public sealed class DebuggingArea : Area
{
    const int RentedShopsLevel = 17;

    public override DebugOption[] DebugOptions =>
    [
        new("Lessons", "Complete_Onboarding") { Run = () => CompleteAndRestart() },
        new("Lessons", "Level_17_Onboarding_Done") { Run = () => CompleteAndRestart(RentedShopsLevel) },
        new("Lessons", "Repeat_Equipment_Lessons") { Run = () => Startup.Restart(() => EquipmentLessons.Forget(Game.Store)) },
        new("Lessons", "Repeat_Service_Lessons") { Run = () => Startup.Restart(() => StationServiceOnboarding.Forget(Game.Store)) },
        new("Utilities", "Clear_All_Data") { Run = () => Startup.Restart(JsonDataResetter.ResetJsonData) },
        new("Utilities", "Restart_Game") { Run = () => Startup.Restart() },
        new("Utilities", "Open_Worker_Set_Day_3") { Run = () => RestartOnDay(3) },
    ];

#if !SHIPPED
    public override void Start(Engine.Scene lasting) => DebugPanel.Install();
#endif

    static void CompleteAndRestart(int? level = null)
    {
        if (!StationOpening.StationReady || SimulationOnboarding.Active == null)
            return;
        if (level != null)
            The.Stars.JumpToLevel(level.Value);
        CasinoIntro.SaveCompleted(); // before the restart, because its gifts need the wallets
        Startup.Restart(() =>
        {
            Startup.SkipLessons(Game.Store);
            Game.Store.Save();
        });
    }

    static void RestartOnDay(int day)
    {
        if (SimulationSceneComponents.Active?.dayNightCycle is not { } clock)
            return;
        clock.DebugSetDay(day);
        Startup.Restart();
    }
}
