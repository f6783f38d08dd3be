namespace Tollaven;

/// <summary>The state of a lesson, day or level. Keys in saved games contain these names.</summary>
public enum ProgressionStatus { Start = 1, Complete = 2, Fail = 3 }

/// <summary>
/// Reports the player's progress through lessons, days and levels. Each start and each end is only reported once per saved game.
/// </summary>
public sealed class LogManager : Singleton<LogManager>
{
    public const string Lessons = "Onboarding_", CasinoStory = "CasinoIntro_";
    public const string Onboarding = "Onboarding", CasinoEnd = CasinoStory + "Complete";

    const string LoadingKey = "Onboarding_Loading", FirstOpenKey = "Onboarding_FirstOpenComplete";
    const int InterstitialSteps = 20;

    /// <summary>
    /// Held if the lessons are over. This is needed for players who have never reported the end of the lessons, because their saved game is
    /// older than the lessons or skipped them.
    /// </summary>
    public static Holds LessonsOver { get; } = Game.Holds();
    public static bool IsOnboardingDone => Reported(Onboarding + "Complete") || LessonsOver.Any;
    public static bool IsCasinoDone => Reported(CasinoEnd + "Complete") || CasinoIntro.HasCompleted;

    static bool Reported(string key) => Game.Store.Has(key);

    public void SentFunnelEvent(ProgressionStatus status, string progression)
    {
        VeltrixTracking.Progression(progression, status == ProgressionStatus.Start);
        if (status == ProgressionStatus.Complete && progression == Onboarding)
            AppEventsLog.TutorialCompleted();
        if (status == ProgressionStatus.Complete && progression == CasinoEnd)
            AppEventsLog.AchievementUnlocked("casino_intro");
        if (!JourneyAnalytics.IsReady)
            return;

        var first = !Reported(progression + status);
        if (first)
            Remember(progression + status);
        int? seconds = null;
        if (status == ProgressionStatus.Start)
            JourneyAnalytics.Steps.StepStarted(progression, first, open: !Reported(progression + ProgressionStatus.Complete));
        else
            seconds = JourneyAnalytics.Steps.StepEnded(progression, first);
        if (first)
            JourneyAnalytics.Send($"{status}:{progression}", seconds);
    }

    static void Remember(string key)
    {
        Game.Store.Set(key, 1);
        JourneyAnalytics.SaveThisFrame();
    }

    /// <summary>Reports a step of the tutorial, or the whole tutorial if there is no name.</summary>
    public static void SendOnboarding(ProgressionStatus status, string? step = null) =>
        The.Milestones.SentFunnelEvent(status, step == null ? Onboarding : Lessons + step);

    /// <summary>Reports each of the first interstitials as a separate step. This shows after how many of them players give up.</summary>
    public static void SendInterstitialSteps()
    {
        var shown = Math.Min(Game.Store.Get(JourneyAnalytics.InterCountKey, 0), InterstitialSteps);
        for (var i = 1; i <= shown; i++)
            The.Milestones.SentFunnelEvent(ProgressionStatus.Complete, $"Interstitial_{i:00}");
    }

    /// <summary>Reports the progress of the very first launch. Players with an older saved game are left out.</summary>
    public static void SendLoading(ProgressionStatus status)
    {
        if (Reported(LoadingKey + status))
            return;
        if (!JourneyAnalytics.IsReady)
            JourneyAnalytics.WhenReady(() => SendLoading(status));
        else if (!Reported(FirstOpenKey) && JourneyAnalytics.ExistingSaveAtBoot)
            Array.ForEach([FirstOpenKey, LoadingKey + "Start", LoadingKey + "Complete", LoadingKey + "Fail"], Remember);
        else
        {
            if (!Reported(FirstOpenKey))
                SendOnboarding(ProgressionStatus.Complete, "FirstOpen");
            SendOnboarding(status, "Loading");
        }
    }
}
