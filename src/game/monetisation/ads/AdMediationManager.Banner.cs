namespace Tollaven;

// The strip at the foot of the window, which keeps out of everybody's way.
public sealed partial class AdMediationManager
{
    int bannerHideCount;
    bool bannerInitialized, bannerLoading;

    static bool MayHaveBanner => MayForce && AreForcedAdsUnlocked && PrivacyFlow.CanRequestAds;

    public bool IsBannerVisible { get; private set; }

    /// <summary>Takes a hold on the strip, for as long as a window or a counter needs the room.</summary>
    public void HideBanner()
    {
        bannerHideCount++;
        RefreshBannerVisibility();
    }

    public void ShowBanner()
    {
        bannerHideCount = Math.Max(0, bannerHideCount - 1);
        RefreshBannerVisibility();
    }

    public void RefreshBannerVisibility()
    {
        if (!bannerInitialized)
            return;
        IsBannerVisible =
            MayHaveBanner && bannerHideCount == 0 && !interstitialShowPending && !BootGame.PreparingStation && PrivacyFlow.StartupSettled;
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
