/*
 * Paces, loads and shows the adverts that come unasked. Each Update takes up a load that waited
 * for consent and then runs Pace, which unlocks the feature, works out whether one is due and asks
 * for it once the player has been free long enough. What becomes of the request returns as news to
 * Hear, which resets the flags that Pace reads and loads the next one. Later adverts are timed by
 * the game's clock, the very first and the quiet by the real one.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Adverts that nobody asked for: from the second day on, one in each interval, and only when the player has had his hands free a while.
/// </summary>
public sealed class InterstitialAds : Singleton<InterstitialAds>
{
    public const string InterstitialsUnlockedKey = "Ads.InterstitialsUnlocked";
    const string ShownOnceKey = "InterShowedOnce";
    const int FirstInterstitialDay = 2;
    const double FirstInterstitialDelaySeconds = 15, LeastBetweenBlockedReports = 60;
    const double TooSoon = 60; // one that is due within these seconds is put off by one that pays
    public const double QuietSeconds = 3;

    string interstitialPlacement = "interval";
    /// <summary>
    /// Ready lasts from Loaded until Displayed or DisplayFailed; pending lasts from the request
    /// until Hidden or DisplayFailed, and holds back a second request meanwhile.
    /// </summary>
    bool isInterstitialAdReady, interstitialLoadDeferred, interstitialShowPending, interstitialDisplayed;
    Delay interstitialRetry = null!;
    // by the game's clock
    double lastIntersitialTime, nextBlockedAdCheck;
    // by the real one
    double? firstInterstitialAfter, interstitialQuietSince;
    double firstInterstitialNotBefore;

    /// <summary>One that was seen is over.</summary>
    public static Signal InterstitialDismissed { get; } = Game.Signal();

    static bool HasShownInterstitial => Game.Store.Get(ShownOnceKey, false);
    /// <summary>
    /// Either the stored unlock is enough, or the casino's unlock together with one advert already
    /// seen.
    /// </summary>
    public static bool AreInterstitialsUnlocked =>
        Game.Store.Get(InterstitialsUnlockedKey, false) || ForcedAds.AreForcedAdsUnlocked && HasShownInterstitial;

    static float InterFreqTime => AnalyticsManager.InterstitialFrequency;
    static DayNightCycle? CurrentDayCycle => StationOpening.StationReady ? SimulationSceneComponents.Instance?.dayNightCycle : null;
    static string NextPlacement => HasShownInterstitial ? "interval" : "first";
    /// <summary>
    /// Falls below zero when overdue. With an interval of 180 and the last one 130 seconds ago it
    /// gives 50.
    /// </summary>
    double SecondsUntilInterstitial => InterFreqTime - (App.Game.Now - lastIntersitialTime);

    /// <summary>
    /// True from the request for a load until Loaded or LoadFailed; LoadMissing asks for nothing
    /// meanwhile.
    /// </summary>
    public bool IsLoading { get; private set; }

    /// <summary>What the player is busy with, in the reports' word; null while he stands free in his station.</summary>
    public static string? Occupation =>
        CasinoIntroCoordinator.IsPresenting || PlayerVisit.IsVisiting ? "casino"
        : IsSystemBusy ? "system"
        : OnboardingModalScope.BlocksTaskHud ? "menu"
        : CurrentDayCycle == null || !The.Player.IsFree || !The.Hud.IsFree ? "service"
        : null;

    static bool IsSystemBusy =>
        AppOpenAds.Instance is { IsShowing: true } || RewardedAds.IsShowing || Services.PermissionPrompt.Any || Purchases.IsUnderWay;

    /// <summary>
    /// Asked from the most lasting obstacle to the least; "quiet" is left when an advert is ready
    /// and only the free seconds are lacking.
    /// </summary>
    string InterstitialWaitReason =>
        !ForcedAds.MayForce ? "no_ads"
        : !App.HasFocus ? "unfocused"
        : Occupation ?? (isInterstitialAdReady && PrivacyFlow.CanShowAds ? "quiet" : "not_loaded");

    protected override void Created()
    {
        base.Created();
        interstitialRetry = new(Node);
        lastIntersitialTime = App.Game.Now;
        Adverts.Fullscreen.While(() => interstitialShowPending);
        Adverts.BannerHidden.While(() => interstitialShowPending);
        AdMediationManager.News.Add(Hear);
        ForcedAds.Changed.Add(LoadMissing);
        Deeds.Hear<SpotAccepted>(_ => PutOff());
        // Both clocks are set because the first advert never looks at lastIntersitialTime:
        // restarting the interval alone would hold back only later ones.
        Deeds.Hear<SpotWatched>(_ =>
        {
            RestartInterval();
            firstInterstitialNotBefore = App.Real.Now + InterFreqTime;
        });
    }

    protected override void Update()
    {
        if (interstitialLoadDeferred && PrivacyFlow.CanLoadAds)
            LoadInterstitial();
        Pace();
    }

    /// <summary>As if one had just been shown.</summary>
    public void RestartInterval() => lastIntersitialTime = App.Game.Now;

    void PutOff()
    {
        // With 50 seconds left the interval starts anew; with 60 or more it runs on.
        if (SecondsUntilInterstitial < TooSoon)
            RestartInterval();
    }

    /// <summary>For developers: the next one need only wait for quiet.</summary>
    public void MakeInterstitialDue()
    {
        // The zeros count as long past, and since firstInterstitialAfter is then not null,
        // IsFirstInterstitialDue won't set its delay again. Going back one whole interval makes
        // later ones due as well.
        App.Store.Set(InterstitialsUnlockedKey, true);
        (firstInterstitialAfter, firstInterstitialNotBefore, lastIntersitialTime) = (0, 0, App.Game.Now - InterFreqTime);
        ForcedAds.SetForcedAds(true);
    }

    void Pace()
    {
        // The unlock is tried first, so day two is noted even while Adverts.Forced is false.
        if (!(AreInterstitialsUnlocked || UnlockInterstitialsFromDayTwo()) || !Adverts.Forced)
        {
            JourneyAnalytics.InterstitialPacing(due: false, showing: false, reason: null);
            return;
        }
        var shown = HasShownInterstitial;
        var due = shown ? SecondsUntilInterstitial <= 0 : IsFirstInterstitialDue();
        var reason = due ? InterstitialWaitReason : null;
        JourneyAnalytics.InterstitialPacing(due && reason != "no_ads", Adverts.Fullscreen.Any, reason);

        // Quiet before the first one is due does not count; later it does.
        if ((shown || due) && App.HasFocus && Occupation == null)
            interstitialQuietSince ??= App.Real.Now;
        else
            interstitialQuietSince = null;
        // While the player is busy interstitialQuietSince is null and the comparison is false, so
        // the negated form returns. Turned round into "less than", it would let null through.
        if (!due || interstitialShowPending || !(App.Real.Now - interstitialQuietSince >= QuietSeconds))
            return;
        if (isInterstitialAdReady)
            TryShowInterstitial();
        else
            ReportBlocked();
    }

    bool UnlockInterstitialsFromDayTwo()
    {
        // No day cycle, as before the station is ready, fails the pattern too.
        if (CurrentDayCycle is not { day: >= FirstInterstitialDay })
            return false;
        App.Store.Set(InterstitialsUnlockedKey, true);
        StationPreferenceBatch.Save();
        // Must follow the stored unlock, which LoadInterstitial checks before it asks for
        // anything.
        LoadInterstitial();
        return true;
    }

    bool IsFirstInterstitialDue()
    {
        // Set once, at the first check on a running day: at 100 it becomes 115. If a paying spot
        // is watched at 110 with an interval of 180, the other bound moves the first advert to
        // 290.
        if (CurrentDayCycle is { day: >= FirstInterstitialDay, IsRunning: true })
            firstInterstitialAfter ??= App.Real.Now + FirstInterstitialDelaySeconds;
        // A null firstInterstitialAfter makes the comparison false, so nothing is due before the
        // delay has been set.
        return App.Real.Now >= firstInterstitialAfter && App.Real.Now >= firstInterstitialNotBefore;
    }

    void ReportBlocked()
    {
        if (App.Game.Now < nextBlockedAdCheck)
            return;
        // Set before the check below, so the next look is as far off whether or not there was
        // something to report. An interval of 30 still waits 60.
        nextBlockedAdCheck = App.Game.Now + Math.Max(LeastBetweenBlockedReports, InterFreqTime);
        if (!ForcedAds.AdsRemoved)
            return;
        VeltrixTracking.AdBlocked("interstitial", NextPlacement);
        JourneyAnalytics.InterstitialBlockedByNoAds(NextPlacement);
    }

    /// <summary>
    /// A refusal changes nothing, so Pace tries again on the next Update. The placement is fixed
    /// before Show because Displayed stores that one was seen, after which NextPlacement would no
    /// longer say "first".
    /// </summary>
    void TryShowInterstitial()
    {
        if (!ForcedAds.MayForce || !PrivacyFlow.CanShowAds || !Services.Ads.IsReady(AdKind.Interstitial))
            return;
        (interstitialShowPending, interstitialPlacement) = (true, NextPlacement);
        VeltrixTracking.AdShowRequested("interstitial");
        Services.Ads.Show(AdKind.Interstitial);
    }

    void LoadMissing()
    {
        if (!isInterstitialAdReady && !IsLoading)
            LoadInterstitial();
    }

    void LoadInterstitial()
    {
        // When only consent is lacking the load is deferred and Update takes it up; when it isn't
        // wanted, the deferral is dropped as well.
        var wanted = AdMediationManager.HasStarted && ForcedAds.MayForce && AreInterstitialsUnlocked;
        interstitialLoadDeferred = wanted && !PrivacyFlow.CanLoadAds;
        if (!wanted || interstitialLoadDeferred)
            return;
        // A retry still waiting would otherwise start a second load on top of this one.
        interstitialRetry.Cancel();
        IsLoading = true;
        Services.Ads.Load(AdKind.Interstitial);
    }

    void Hear(AdNews news)
    {
        if (news.Kind != AdKind.Interstitial)
            return;
        switch (news.Step)
        {
            case AdStep.Loaded:
                (isInterstitialAdReady, IsLoading) = (true, false);
                break;
            case AdStep.LoadFailed:
                // Cleared before the retry is set, so LoadMissing may load sooner; that load
                // cancels the retry.
                IsLoading = false;
                JourneyAnalytics.InterstitialLoadFailed(news.Code ?? "unknown");
                AdMediationManager.Instance!.Retry(interstitialRetry, LoadInterstitial);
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
                // The interval is left alone, so the advert stays due and is tried again once
                // another has loaded.
                interstitialDisplayed = interstitialShowPending = isInterstitialAdReady = false;
                JourneyAnalytics.Ad(AdAction.FailedShow, AdType.Interstitial, interstitialPlacement, AdError.Unknown);
                VeltrixTracking.AdFinished();
                LoadInterstitial();
                break;
        }
    }

    /// <summary>
    /// The next load begins while this one is still on screen; pending stays true until it closes.
    /// </summary>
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
        // Listeners hear only of adverts that were displayed. Pending is already false by then, so
        // they don't find this one still open.
        if (interstitialDisplayed)
            InterstitialDismissed.Raise();
        (interstitialDisplayed, lastIntersitialTime) = (false, App.Game.Now);
        LoadInterstitial();
    }
}
