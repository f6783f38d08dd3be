using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Decides when the next interstitial is due. The player's first one comes shortly after the second day has begun. Each later one
/// comes a whole interval after the last advert.
/// </summary>
sealed class InterstitialTimer : Component
{
    const int FirstInterstitialDay = 2;
    const double FirstInterstitialDelaySeconds = 15;
    const double SoonSeconds = 60;

    // The real clock times the first interstitial. The game's clock, which can be paused, times the intervals.
    double? firstInterstitialAfter;
    double firstInterstitialNotBefore;
    double intervalBegan;

    /// <summary>Null until the station is open.</summary>
    public static DayNightCycle? CurrentDayCycle =>
        StationOpening.StationReady ? SimulationSceneComponents.Active?.dayNightCycle : null;
    public static bool HasReachedDayTwo => CurrentDayCycle is { day: >= FirstInterstitialDay };
    /// <summary>In seconds.</summary>
    public static float Interval => AnalyticsManager.InterstitialFrequency;

    public bool IsFirstDue => App.Real.Now >= firstInterstitialAfter && App.Real.Now >= firstInterstitialNotBefore;
    public bool IsNextDue => SecondsLeft <= 0;
    double SecondsLeft => Interval - (App.Game.Now - intervalBegan);

    protected override void Created()
    {
        RestartInterval();
        AdMediationManager.News.Add(RestartAfterForcedAd);
        Deeds.Hear<AdvertAccepted>(_ => RestartIfAlmostOver());
        Deeds.Hear<AdvertWatched>(_ => RestartAfterRewardedAd());
    }

    protected override void Update()
    {
        if (Adverts.Forced && HasReachedDayTwo && The.Day.IsRunning)
            firstInterstitialAfter ??= App.Real.Now + FirstInterstitialDelaySeconds;
    }

    /// <summary>For developers.</summary>
    public void MakeDue()
    {
        firstInterstitialAfter = firstInterstitialNotBefore = 0;
        intervalBegan = App.Game.Now - Interval;
    }

    void RestartInterval() => intervalBegan = App.Game.Now;

    // If an interstitial fails to appear, the interval goes on. So the next one can be tried at once.
    void RestartAfterForcedAd(AdNews news)
    {
        if (news is { Kind: AdKind.Interstitial, Step: AdStep.Displayed or AdStep.Hidden }
            or { Kind: AdKind.AppOpen, Step: AdStep.Hidden or AdStep.DisplayFailed })
            RestartInterval();
    }

    // Nobody should see an interstitial right after a rewarded advert, even one that was closed early.
    void RestartIfAlmostOver()
    {
        if (SecondsLeft < SoonSeconds)
            RestartInterval();
    }

    void RestartAfterRewardedAd()
    {
        RestartInterval();
        firstInterstitialNotBefore = App.Real.Now + Interval;
    }
}
