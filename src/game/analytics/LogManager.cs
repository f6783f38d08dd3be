namespace Tollaven;

/// <summary>How far a stretch of the way has come. Its name is part of a key in saved games.</summary>
public enum ProgressionStatus { Start = 1, Complete = 2, Fail = 3 }

/// <summary>
/// Reports the player's way through tutorial, days and levels: each stretch once for every status, whichever day it is played.
/// </summary>
public sealed class LogManager : Singleton<LogManager>
{
    const string Loading = "Onboarding_Loading";
    const string FirstOpenKey = "Onboarding_FirstOpenComplete";

    bool existingSaveAtBoot;

    protected override void Created()
    {
        base.Created();
        existingSaveAtBoot = App.Store.Has("Day") || App.Store.Has("CurrentTutorialIndex");
    }

    public void SentFunnelEvent(ProgressionStatus status, string progression)
    {
        VeltrixTracking.Progression(progression, status == ProgressionStatus.Start);
        if (status == ProgressionStatus.Complete && progression == "Onboarding")
            AppEventsLog.TutorialCompleted();
        if (status == ProgressionStatus.Complete && progression == "CasinoIntro_Complete")
            AppEventsLog.AchievementUnlocked("casino_intro");
        var key = progression + status;
        if (App.Store.Has(key))
            return;
        App.Store.Set(key, 1);
        StationPreferenceBatch.SaveSoon();
        Services.Events.Send($"{status}:{progression}");
    }

    /// <summary>A step of the tutorial, or without a name the whole of it.</summary>
    public static void SendOnboarding(ProgressionStatus status, string? step = null) =>
        Instance?.SentFunnelEvent(status, step == null ? "Onboarding" : "Onboarding_" + step);

    /// <summary>How the very first start goes. Who has played before is no newcomer.</summary>
    public static void SendLoading(ProgressionStatus status)
    {
        if (Instance is not { } log)
            return;
        var store = log.App.Store;
        if (!store.Has(FirstOpenKey))
        {
            if (log.existingSaveAtBoot)
            {
                foreach (var key in (string[])[FirstOpenKey, Loading + "Start", Loading + "Complete", Loading + "Fail"])
                    store.Set(key, 1);
            }
            else
                SendOnboarding(ProgressionStatus.Complete, "FirstOpen");
        }
        if (!store.Has(Loading + status))
            SendOnboarding(status, "Loading");
    }
}
