using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The one who speaks to the advert service: starts it when consent allows, keeps it loaded, and decides who sees what and when.
/// Its other files tell of the strip, of spots that pay, and of those that nobody asked for.
/// </summary>
public sealed partial class AdMediationManager : Singleton<AdMediationManager>
{
    public const string CasinoExitAdsUnlockedKey = "Ads.CasinoExitUnlocked";
    const string NoAdsKey = "noADToggle", ReviewModeKey = "reviewMode";
    const int MostDoublings = 6;

    bool sdkInitialized, lastAdsRemoved;
    /// <summary>Failed loads in a row, of whichever kind.</summary>
    int retryAttempt;

    /// <summary>Adverts nobody asked for. The town's own shops don't need them.</summary>
    public static bool ForcedAds { get; private set; }

    public static bool NoAdsBought => Game.Store.Get(NoAdsKey, false);
    public static bool AdsRemoved => NoAdsBought || StationVip.IsActive;
    public static bool AreForcedAdsUnlocked => Game.Store.Get(CasinoExitAdsUnlockedKey, false);
    /// <summary>They are switched on, he has settled in, and he has not paid to be rid of them.</summary>
    public static bool SeesForcedAds => MayForce && (AreForcedAdsUnlocked || AreInterstitialsUnlocked);
    public static bool IsFullscreenAdShowing => Instance is { FullscreenAdOpen: true };
    public bool FullscreenAdOpen => rewardedShowPending || interstitialShowPending || appOpenShowing;

    /// <summary>A cover that stays a moment longer would hide a stall.</summary>
    public static bool LoadingBehindCover => SeesForcedAds && Instance is { } ads && (ads.sdkInitialized
        ? ads.bannerLoading || ads.interstitialLoading
        : PrivacyFlow.CanRequestAds || PrivacyFlow.Instance is { State.Busy: true });

    /// <summary>Set by hand in a saved game: no advert of any kind.</summary>
    static bool ReviewMode => Game.Store.Get(ReviewModeKey, false);
    static bool MayForce => ForcedAds && !AdsRemoved && !ReviewMode;
    static IAdService Service => Services.Ads;

    protected override void Created()
    {
        base.Created();
        ForcedAds = Services.Settings.ForcedAds;
        (rewardedRetry, interstitialRetry) = (new(Node), new(Node));
        lastIntersitialTime = App.Game.Now;
        lastAdsRemoved = AdsRemoved;
        StationVip.Changed.Add(OnAdFreeChanged);
        PrivacyFlow.Changed.Add(SynchronizePrivacyAds);
        App.PauseChanged.Add(OnPauseChanged);
        PrivacyFlow.RegisterAds(() => Service.Start(OnSdkInitializedEvent, Hear));
    }

    protected override void Destroyed() => App.PauseChanged.Remove(OnPauseChanged);

    protected override void Update()
    {
        ResumeDeferredAdLoads();
        Pace();
        WatchForAppOpen();
    }

    /// <summary>No more forced adverts, in this run and all later ones.</summary>
    public static void RemoveAds()
    {
        Game.Store.Set(NoAdsKey, true);
        StationPreferenceBatch.Save();
        Instance?.OnAdFreeChanged();
    }

    public void SetForcedAds(bool on)
    {
        ForcedAds = on;
        LoadForcedAds();
        Purchases.Changed.Raise();
    }

    void OnSdkInitializedEvent()
    {
        if (sdkInitialized)
            return;
        sdkInitialized = true;
        LoadRewardedAd();
        LoadForcedAds();
    }

    void OnAdFreeChanged()
    {
        if (lastAdsRemoved == AdsRemoved)
            return;
        lastAdsRemoved = AdsRemoved;
        LoadForcedAds();
    }

    void SynchronizePrivacyAds()
    {
        ResumeDeferredAdLoads();
        InitializeBannerAds();
        RefreshBannerVisibility();
    }

    /// <summary>Whatever of them this player is to see and is not at hand yet.</summary>
    void LoadForcedAds()
    {
        if (!isInterstitialAdReady && !interstitialLoading)
            LoadInterstitial();
        if (!bannerLoading)
            LoadBanner();
        InitializeBannerAds();
        RefreshBannerVisibility();
        LoadAppOpen();
    }

    void ResumeDeferredAdLoads()
    {
        if (!rewardedLoadDeferred && !interstitialLoadDeferred || !PrivacyFlow.CanLoadAds)
            return;
        if (rewardedLoadDeferred)
            LoadRewardedAd();
        if (interstitialLoadDeferred)
            LoadInterstitial();
    }

    /// <summary>After 2, 4, 8 … 64 seconds.</summary>
    void Retry(Delay delay, Action load) => delay.Set(1 << Math.Min(MostDoublings, ++retryAttempt), load);

    public void Hear(AdNews news)
    {
        switch (news.Kind)
        {
            case AdKind.Rewarded:
                HearOfRewarded(news.Step);
                break;
            case AdKind.Interstitial:
                HearOfInterstitial(news.Step, news.Code);
                break;
            case AdKind.AppOpen:
                HearOfAppOpen(news.Step);
                break;
            case AdKind.Banner:
                HearOfBanner(news.Step);
                break;
        }
    }
}
