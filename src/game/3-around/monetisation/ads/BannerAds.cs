using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows the banner at the bottom of the window while nothing else needs the space.</summary>
public sealed class BannerAds : Singleton<BannerAds>
{
    bool bannerInitialized;
    /// <summary>What the service was last asked to do. Null if it has to be asked again.</summary>
    bool? shown;

    static bool MayHaveBanner => ForcedAds.MayForce && ForcedAds.AreForcedAdsUnlocked && PrivacyFlow.CanRequestAds;

    public bool IsLoading { get; private set; }
    public bool IsBannerVisible => bannerInitialized && MayHaveBanner && !Adverts.BannerHidden.Any &&
        !StationOpening.PreparingStation && PrivacyFlow.StartupSettled;

    protected override void Created()
    {
        base.Created();
        AdMediationManager.News.Add(Hear);
        ForcedAds.Changed.Add(LoadAgain);
        PrivacyFlow.Changed.Add(() => shown = null);
    }

    // Runs late, so that it sees everything that hides the banner in this frame.
    protected override void LateUpdate()
    {
        if (!bannerInitialized)
            Load();
        if (!bannerInitialized || shown == IsBannerVisible)
            return;
        shown = IsBannerVisible;
        Services.Ads.ShowBanner(IsBannerVisible);
        VeltrixTracking.BannerVisible(IsBannerVisible);
    }

    public void Load()
    {
        if (!AdMediationManager.HasStarted || !MayHaveBanner)
            return;
        bannerInitialized = IsLoading = true;
        Services.Ads.Load(AdKind.Banner);
    }

    void LoadAgain()
    {
        if (!IsLoading)
            Load();
    }

    void Hear(AdNews news)
    {
        if (news.Kind != AdKind.Banner || news.Step is not (AdStep.Loaded or AdStep.LoadFailed))
            return;
        IsLoading = false;
        if (news.Step == AdStep.Loaded)
            shown = null;
    }
}
