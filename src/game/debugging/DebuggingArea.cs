namespace Tollaven;

/// <summary>The developers' panel behind F1. A release has none.</summary>
public sealed class DebuggingArea : Area
{
    public override DebugOption[] DebugOptions =>
    [
        new("Utilities", "Clear_All_Data") { Run = () => Startup.Restart(JsonDataResetter.ResetJsonData) },
        new("Utilities", "Restart_Game") { Run = () => Startup.Restart() },
        new("Utilities", "Open_Worker_Set_Day_3") { Run = () => RestartOnDay(3) },
    ];

#if !SHIPPED
    public override void Start(Engine.Scene lasting) => DebugPanel.Install();
#endif

    static void RestartOnDay(int day)
    {
        if (SimulationSceneComponents.Instance?.dayNightCycle is not { } clock)
            return;
        clock.DebugSetDay(day);
        Startup.Restart();
    }
}
