namespace Tollaven;

// The strip at the foot of the window, which keeps out of everybody's way.
public sealed partial class AdMediationManager
{
    Holds? bannerHolds;
    bool bannerInitialized, bannerLoading;

    static bool MayHaveBanner => MayForce && AreForcedAdsUnlocked && PrivacyFlow.CanRequestAds;

    public bool IsBannerVisible { get; private set; }

    /// <summary>For as long as a counter or a game needs the room. A window has it by itself.</summary>
    public static Hold HideBanner() =>
        Instance is { } ads ? (ads.bannerHolds ??= new(_ => ads.RefreshBannerVisibility())).Take() : new(() => { });

    public void RefreshBannerVisibility()
    {
        if (!bannerInitialized)
            return;
        IsBannerVisible = MayHaveBanner && bannerHolds is not { Any: true } && !interstitialShowPending && !StationOpening.PreparingStation
            && PrivacyFlow.StartupSettled;
        Service.ShowBanner(IsBannerVisible);
        VeltrixTracking.BannerVisible(IsBannerVisible);
    }

    /// <summary>A new player is left in peace until he has seen the casino.</summary>
    public void PrepareForCasinoExit()
    {
        if (!AreForcedAdsUnlocked)
        {
            App.Store.Set(CasinoExitAdsUnlockedKey, true);
            StationPreferenceBatch.Save();
        }
        InitializeBannerAds();
    }

    public void OnCasinoExited()
    {
        PrepareForCasinoExit();
        RefreshBannerVisibility();
    }

    void InitializeBannerAds()
    {
        if (!sdkInitialized || bannerInitialized || !MayHaveBanner)
            return;
        bannerInitialized = true;
        RefreshBannerVisibility();
        LoadBanner();
    }

    void LoadBanner()
    {
        if (!bannerInitialized || !MayHaveBanner)
            return;
        bannerLoading = true;
        Service.Load(AdKind.Banner);
    }

    void HearOfBanner(AdStep step)
    {
        if (step is AdStep.Loaded or AdStep.LoadFailed)
            bannerLoading = false;
        if (step == AdStep.Loaded)
            RefreshBannerVisibility();
    }
}
