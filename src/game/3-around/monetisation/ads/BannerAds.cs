using Tollaven.Engine;

namespace Tollaven;

/// <summary>The banner at the foot of the window, which keeps out of everybody's way.</summary>
public sealed class BannerAds : Singleton<BannerAds>
{
    bool bannerInitialized;
    /// <summary>What the service was told last.</summary>
    bool? told;

    static bool MayHaveBanner => ForcedAds.MayForce && ForcedAds.AreForcedAdsUnlocked && PrivacyFlow.CanRequestAds;

    public bool IsLoading { get; private set; }
    public bool IsBannerVisible => bannerInitialized && MayHaveBanner && !Adverts.BannerHidden.Any &&
        !StationOpening.PreparingStation && PrivacyFlow.StartupSettled;

    protected override void Created()
    {
        base.Created();
        AdMediationManager.News.Add(Hear);
        ForcedAds.Changed.Add(LoadAgain);
        PrivacyFlow.Changed.Add(() => told = null);
    }

    // Late, when all that may hide it in this frame has happened.
    protected override void LateUpdate()
    {
        if (!bannerInitialized)
            Load();
        if (!bannerInitialized || told == IsBannerVisible)
            return;
        told = IsBannerVisible;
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
            told = null;
    }
}
