using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Adverts that nobody asked for: from the second day on, one in each interval, and only when the player has had his hands free a while.
/// </summary>
public sealed class InterstitialAds : Singleton<InterstitialAds>
{
    public const string InterstitialsUnlockedKey = "Ads.InterstitialsUnlocked";
    const string ShownOnceKey = "InterShowedOnce";
    const int FromDay = 2;
    const double FirstDelaySeconds = 15, LeastBetweenBlockedReports = 60;
    const double TooSoon = 60; // one that is due within these seconds is put off by one that pays
    public const double QuietSeconds = 3;

    string placement = "interval";
    bool isReady, loadDeferred, showPending, displayed;
    Delay retry = null!;
    // by the game's clock
    double intervalBegan, nextBlockedAdCheck;
    // by the real one
    double? firstAfter, quietSince;
    double firstNotBefore;

    /// <summary>One that was seen is over.</summary>
    public static Signal InterstitialDismissed { get; } = Game.Signal();

    static bool HasShown => Game.Store.Get(ShownOnceKey, false);
    public static bool AreInterstitialsUnlocked =>
        Game.Store.Get(InterstitialsUnlockedKey, false) || ForcedAds.AreForcedAdsUnlocked && HasShown;

    static float InterFreqTime => AnalyticsManager.InterstitialFrequency;
    static DayNightCycle? CurrentDayCycle => StationOpening.StationReady ? SimulationSceneComponents.Active?.dayNightCycle : null;
    static string NextPlacement => HasShown ? "interval" : "first";
    double SecondsLeft => InterFreqTime - (App.Game.Now - intervalBegan);

    public bool IsLoading { get; private set; }

    /// <summary>What the player is busy with, in the reports' word; null while he stands free in his station.</summary>
    public static string? Occupation =>
        CasinoIntroCoordinator.IsPresenting || PlayerVisit.IsVisiting ? "casino"
        : IsSystemBusy ? "system"
        : OnboardingModalScope.BlocksTaskHud ? "menu"
        : CurrentDayCycle == null || !The.Player.IsFree || !The.Hud.IsFree ? "service"
        : null;

    static bool IsSystemBusy =>
        AppOpenAds.Active is { IsShowing: true } || RewardedAds.IsShowing || Services.PermissionPrompt.Any || Purchases.IsUnderWay;

    string WaitReason =>
        !ForcedAds.MayForce ? "no_ads"
        : !App.HasFocus ? "unfocused"
        : Occupation ?? (isReady && PrivacyFlow.CanShowAds ? "quiet" : "not_loaded");

    protected override void Created()
    {
        base.Created();
        retry = new(Node);
        intervalBegan = App.Game.Now;
        Adverts.Fullscreen.While(() => showPending);
        Adverts.BannerHidden.While(() => showPending);
        AdMediationManager.News.Add(Hear);
        ForcedAds.Changed.Add(LoadMissing);
        Deeds.Hear<AdvertAccepted>(_ => PutOff());
        Deeds.Hear<AdvertWatched>(_ =>
        {
            RestartInterval();
            firstNotBefore = App.Real.Now + InterFreqTime;
        });
    }

    protected override void Update()
    {
        if (loadDeferred && PrivacyFlow.CanLoadAds)
            Load();
        Pace();
    }

    /// <summary>As if one had just been shown.</summary>
    public void RestartInterval() => intervalBegan = App.Game.Now;

    void PutOff()
    {
        if (SecondsLeft < TooSoon)
            RestartInterval();
    }

    /// <summary>For developers: the next one need only wait for quiet.</summary>
    public void MakeInterstitialDue()
    {
        App.Store.Set(InterstitialsUnlockedKey, true);
        firstAfter = firstNotBefore = 0;
        intervalBegan = App.Game.Now - InterFreqTime;
        ForcedAds.SetForcedAds(true);
    }

    void Pace()
    {
        if (!(AreInterstitialsUnlocked || UnlockFromDayTwo()) || !Adverts.Forced)
        {
            JourneyAnalytics.InterstitialPacing(due: false, showing: false, reason: null);
            return;
        }
        var shown = HasShown;
        var due = shown ? SecondsLeft <= 0 : IsFirstDue();
        var reason = due ? WaitReason : null;
        JourneyAnalytics.InterstitialPacing(due && reason != "no_ads", Adverts.Fullscreen.Any, reason);

        // Quiet before the first one is due does not count; later it does.
        if ((shown || due) && App.HasFocus && Occupation == null)
            quietSince ??= App.Real.Now;
        else
            quietSince = null;
        if (!due || showPending || !(App.Real.Now - quietSince >= QuietSeconds))
            return;
        if (isReady)
            TryShow();
        else
            ReportBlocked();
    }

    bool UnlockFromDayTwo()
    {
        if (CurrentDayCycle is not { day: >= FromDay })
            return false;
        App.Store.Set(InterstitialsUnlockedKey, true);
        StationPreferenceBatch.Save();
        Load();
        return true;
    }

    bool IsFirstDue()
    {
        if (CurrentDayCycle is { day: >= FromDay, IsRunning: true })
            firstAfter ??= App.Real.Now + FirstDelaySeconds;
        return App.Real.Now >= firstAfter && App.Real.Now >= firstNotBefore;
    }

    void ReportBlocked()
    {
        if (App.Game.Now < nextBlockedAdCheck)
            return;
        nextBlockedAdCheck = App.Game.Now + Math.Max(LeastBetweenBlockedReports, InterFreqTime);
        if (!ForcedAds.AdsRemoved)
            return;
        VeltrixTracking.AdBlocked("interstitial", NextPlacement);
        JourneyAnalytics.InterstitialBlockedByNoAds(NextPlacement);
    }

    void TryShow()
    {
        if (!ForcedAds.MayForce || !PrivacyFlow.CanShowAds || !Services.Ads.IsReady(AdKind.Interstitial))
            return;
        (showPending, placement) = (true, NextPlacement);
        VeltrixTracking.AdShowRequested("interstitial");
        Services.Ads.Show(AdKind.Interstitial);
    }

    void LoadMissing()
    {
        if (!isReady && !IsLoading)
            Load();
    }

    void Load()
    {
        var wanted = AdMediationManager.HasStarted && ForcedAds.MayForce && AreInterstitialsUnlocked;
        loadDeferred = wanted && !PrivacyFlow.CanLoadAds;
        if (!wanted || loadDeferred)
            return;
        retry.Cancel();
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
                (isReady, IsLoading) = (true, false);
                break;
            case AdStep.LoadFailed:
                IsLoading = false;
                JourneyAnalytics.InterstitialLoadFailed(news.Code ?? "unknown");
                The.AdMediation.Retry(retry, Load);
                break;
            case AdStep.Displayed:
                OnDisplayed();
                break;
            case AdStep.Clicked:
                JourneyAnalytics.Ad(AdAction.Clicked, AdType.Interstitial, placement);
                break;
            case AdStep.Hidden:
                OnHidden();
                break;
            case AdStep.DisplayFailed:
                displayed = showPending = isReady = false;
                JourneyAnalytics.Ad(AdAction.FailedShow, AdType.Interstitial, placement, AdError.Unknown);
                VeltrixTracking.AdFinished();
                Load();
                break;
        }
    }

    void OnDisplayed()
    {
        displayed = true;
        isReady = false;
        RestartInterval();
        using (StationPreferenceBatch.Begin())
        {
            JourneyAnalytics.Ad(AdAction.Show, AdType.Interstitial, placement);
            App.Store.Set(ShownOnceKey, true);
            App.Store.Set(JourneyAnalytics.InterCountKey, App.Store.Get(JourneyAnalytics.InterCountKey, 0) + 1);
            StationPreferenceBatch.Save();
            JourneyAnalytics.InterstitialShown(placement);
            LogManager.SendInterstitialSteps();
        }
        Load();
    }

    void OnHidden()
    {
        showPending = false;
        VeltrixTracking.AdFinished();
        JourneyAnalytics.InterstitialClosed();
        if (displayed)
            InterstitialDismissed.Raise();
        displayed = false;
        RestartInterval();
        Load();
    }
}
