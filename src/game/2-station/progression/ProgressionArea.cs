using Tollaven.Engine;

namespace Tollaven;

/// <summary>The day, the levels and their gifts.</summary>
public sealed class ProgressionArea : Area
{
    static DayNightCycle? Clock => SimulationSceneComponents.Active?.dayNightCycle;
    static StarManager? Stars => SimulationGameComponents.Active?.starManager;

    public override KeyBinding[] Keys =>
    [
        new("end day", "N"),
        new("collect twice", "2", "Keypad 2") { In = "gift" },
    ];

    public override DebugOption[] DebugOptions =>
    [
        new("Time", "Time_Clock") { Title = "Clock", Value = () => Clock?.DebugClock },
        new("Time", "Time_Morning") { Title = "Morning (09:30)", Run = () => SetHour(9.5f) },
        new("Time", "Time_Noon") { Title = "Noon (13:00)", Run = () => SetHour(13) },
        new("Time", "Time_Evening") { Title = "Evening (20:00)", Run = () => SetHour(20) },
        new("Time", "Time_Night") { Title = "Night (22:30)", Run = () => SetHour(22.5f) },
        new("Time", "hour") { Value = () => Clock?.CurrentGameHour, SetNumber = SetHour },

        new("Day", "Send_All_Home") { Run = SendAllHome },
        new("Day", "day") { Value = () => Clock?.day, SetNumber = day => Clock?.DebugSetDay((int)day) },

        new("Star", "Get_1_Star") { Run = () => Stars?.IncreaseExp(1) },
        new("Star", "Get_10_Star") { Run = () => Stars?.IncreaseExp(10) },
        new("Star", "stars") { Value = () => Stars?.exp, SetNumber = exp => Stars?.IncreaseExp((int)exp - Stars.exp) },
        new("Star", "level") { Value = () => Stars?.level, SetNumber = level => Stars?.JumpToLevel((int)level) },
    ];

    public override void Start(Scene lasting)
    {
        OnboardingModalScope.AsIfOpen.While(static () => Clock is { IsOver: true });
        Deeds.Hear<CurrencyFlowed>(DayStatistics.Book);
    }

    public override void Grow() => The.Stars.JumpToLevel(StarLevels.Rows.Length + 1);

    /// <summary>Sends everybody home, so that nobody keeps the day from ending.</summary>
    public static void SendAllHome()
    {
        foreach (var each in Waiting.All([]).FindAll(each => each.Job != null))
            each.SendHome();
    }

    public static void SetHour(float hour)
    {
        if (Clock is not { } clock)
            Game.Log.Warning("[Debug] Day/night cycle is not in this scene.");
        else if (!clock.DebugSetHour(hour))
            Game.Log.Warning("[Debug] The day has ended; start the next day before changing the time.");
    }
}
