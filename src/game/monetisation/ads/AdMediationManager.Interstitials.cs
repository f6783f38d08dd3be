using Tollaven.Engine;

namespace Tollaven;

// Spots that nobody asked for: from the second day on, one in each interval, and only when the player has had his hands free a while.
public sealed partial class AdMediationManager
{
    public const string InterstitialsUnlockedKey = "Ads.InterstitialsUnlocked";
    const string ShownOnceKey = "InterShowedOnce";
    const int FirstInterstitialDay = 2;
    const double FirstInterstitialDelaySeconds = 15, QuietSeconds = 3, LeastBetweenBlockedReports = 60;

    string interstitialPlacement = "interval";
    bool isInterstitialAdReady, interstitialLoading, interstitialLoadDeferred, interstitialShowPending, interstitialDisplayed;
    Delay interstitialRetry = null!;
    // by the game's clock
    double lastIntersitialTime, nextBlockedAdCheck;
    // by the real one
    double? firstInterstitialAfter, interstitialQuietSince;
    double firstInterstitialNotBefore;

    /// <summary>One that was seen is over.</summary>
    public static Signal InterstitialDismissed { get; } = Game.Signal();

    static bool HasShownInterstitial => Game.Store.Get(ShownOnceKey, false);
    public static bool AreInterstitialsUnlocked =>
        Game.Store.Get(InterstitialsUnlockedKey, false) || AreForcedAdsUnlocked && HasShownInterstitial;

    static float InterFreqTime => AnalyticsManager.InterstitialFrequency;
    static DayNightCycle? CurrentDayCycle => StationOpening.StationReady ? SimulationSceneComponents.Instance?.dayNightCycle : null;
    static string NextPlacement => HasShownInterstitial ? "interval" : "first";
    double SecondsUntilInterstitial => InterFreqTime - (App.Game.Now - lastIntersitialTime);

    /// <summary>What the player is busy with, in the reports' word; null while he stands free in his station.</summary>
    string? Occupation =>
        CasinoIntroCoordinator.IsPresenting || PlayerVisit.IsVisiting ? "casino"
        : appOpenShowing || rewardedShowPending || NoticationManager.IsPermissionRequestInProgress || Purchases.IsUnderWay ? "system"
        : OnboardingModalScope.BlocksTaskHud ? "menu"
        : CurrentDayCycle == null || !The.Player.IsFree || !The.Hud.IsFree ? "service"
        : null;

    string InterstitialWaitReason =>
        !MayForce ? "no_ads"
        : !App.HasFocus ? "unfocused"
        : Occupation ?? (isInterstitialAdReady && PrivacyFlow.CanShowAds ? "quiet" : "not_loaded");

    /// <summary>For developers: the next one need only wait for quiet.</summary>
    public void MakeInterstitialDue()
    {
        App.Store.Set(InterstitialsUnlockedKey, true);
        (firstInterstitialAfter, firstInterstitialNotBefore, lastIntersitialTime) = (0, 0, App.Game.Now - InterFreqTime);
        SetForcedAds(true);
    }

    void Pace()
    {
        if (!(AreInterstitialsUnlocked || UnlockInterstitialsFromDayTwo()) || !ForcedAds)
        {
            JourneyAnalytics.InterstitialPacing(due: false, showing: false, reason: null);
            return;
        }
        var shown = HasShownInterstitial;
        var due = shown ? SecondsUntilInterstitial <= 0 : IsFirstInterstitialDue();
        var reason = due ? InterstitialWaitReason : null;
        JourneyAnalytics.InterstitialPacing(due && reason != "no_ads", FullscreenAdOpen, reason);

        // Quiet before the first one is due does not count; later it does.
        if ((shown || due) && App.HasFocus && Occupation == null)
            interstitialQuietSince ??= App.Real.Now;
        else
            interstitialQuietSince = null;
        if (!due || interstitialShowPending || !(App.Real.Now - interstitialQuietSince >= QuietSeconds))
            return;
        if (isInterstitialAdReady)
            TryShowInterstitial();
        else
            ReportBlocked();
    }

    bool UnlockInterstitialsFromDayTwo()
    {
        if (CurrentDayCycle is not { day: >= FirstInterstitialDay })
            return false;
        App.Store.Set(InterstitialsUnlockedKey, true);
        StationPreferenceBatch.Save();
        LoadInterstitial();
        return true;
    }

    bool IsFirstInterstitialDue()
    {
        if (CurrentDayCycle is { day: >= FirstInterstitialDay, IsRunning: true })
            firstInterstitialAfter ??= App.Real.Now + FirstInterstitialDelaySeconds;
        return App.Real.Now >= firstInterstitialAfter && App.Real.Now >= firstInterstitialNotBefore;
    }

    void ReportBlocked()
    {
        if (App.Game.Now < nextBlockedAdCheck)
            return;
        nextBlockedAdCheck = App.Game.Now + Math.Max(LeastBetweenBlockedReports, InterFreqTime);
        if (!AdsRemoved)
            return;
        VeltrixTracking.AdBlocked("interstitial", NextPlacement);
        JourneyAnalytics.InterstitialBlockedByNoAds(NextPlacement);
    }

    void TryShowInterstitial()
    {
        if (!MayForce || !PrivacyFlow.CanShowAds || !Service.IsReady(AdKind.Interstitial))
            return;
        (interstitialShowPending, interstitialPlacement) = (true, NextPlacement);
        RefreshBannerVisibility();
        VeltrixTracking.AdShowRequested("interstitial");
        Service.Show(AdKind.Interstitial);
    }

    void LoadInterstitial()
    {
        var wanted = sdkInitialized && MayForce && AreInterstitialsUnlocked;
        interstitialLoadDeferred = wanted && !PrivacyFlow.CanLoadAds;
        if (!wanted || interstitialLoadDeferred)
            return;
        interstitialRetry.Cancel();
        interstitialLoading = true;
        Service.Load(AdKind.Interstitial);
    }

    void HearOfInterstitial(AdStep step, string? code)
    {
        switch (step)
        {
            case AdStep.Loaded:
                (retryAttempt, isInterstitialAdReady, interstitialLoading) = (0, true, false);
                break;
            case AdStep.LoadFailed:
                interstitialLoading = false;
                JourneyAnalytics.InterstitialLoadFailed(code ?? "unknown");
                Retry(interstitialRetry, LoadInterstitial);
                break;
            case AdStep.Displayed:
                OnInterstitialDisplayedEvent();
                break;
            case AdStep.Clicked:
                JourneyAnalytics.Ad(AdAction.Clicked, AdType.Interstitial, interstitialPlacement);
                break;
            case AdStep.Hidden:
                OnInterstitialHiddenEvent();
                break;
            case AdStep.DisplayFailed:
                interstitialDisplayed = interstitialShowPending = isInterstitialAdReady = false;
                JourneyAnalytics.Ad(AdAction.FailedShow, AdType.Interstitial, interstitialPlacement, AdError.Unknown);
                VeltrixTracking.AdFinished();
                RefreshBannerVisibility();
                LoadInterstitial();
                break;
        }
    }

    void OnInterstitialDisplayedEvent()
    {
        (interstitialDisplayed, isInterstitialAdReady, lastIntersitialTime) = (true, false, App.Game.Now);
        using (StationPreferenceBatch.Begin())
        {
            JourneyAnalytics.Ad(AdAction.Show, AdType.Interstitial, interstitialPlacement);
            App.Store.Set(ShownOnceKey, true);
            App.Store.Set(JourneyAnalytics.InterCountKey, App.Store.Get(JourneyAnalytics.InterCountKey, 0) + 1);
            StationPreferenceBatch.Save();
            JourneyAnalytics.InterstitialShown(interstitialPlacement);
            LogManager.SendInterstitialSteps();
        }
        LoadInterstitial();
    }

    void OnInterstitialHiddenEvent()
    {
        interstitialShowPending = false;
        VeltrixTracking.AdFinished();
        JourneyAnalytics.InterstitialClosed();
        if (interstitialDisplayed)
            InterstitialDismissed.Raise();
        (interstitialDisplayed, lastIntersitialTime) = (false, App.Game.Now);
        RefreshBannerVisibility();
        LoadInterstitial();
    }
}
