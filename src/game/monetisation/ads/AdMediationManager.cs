using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Pays players for watching an advert, and keeps the strip at the foot out of the way. Whoever offers something for a spot listens to
/// both signals, asks for the spot, pays on success and stops listening at whichever comes first.
/// </summary>
public sealed class AdMediationManager(IAdService service) : Singleton<AdMediationManager>
{
    public const string CasinoExitAdsUnlockedKey = "Ads.CasinoExitUnlocked";
    const string NoAdsKey = "noADToggle";

    int bannerHideCount;
    bool rewardedShowPending;

    /// <summary>The reward is due.</summary>
    public static Signal RewardSuccess { get; } = Game.Signal();
    /// <summary>The spot is over, watched or not, or there was none. Always comes, and always after the success.</summary>
    public static Signal RewardHidden { get; } = Game.Signal();

    /// <summary>A spot that nobody asked for is over.</summary>
    public static Signal InterstitialDismissed { get; } = Game.Signal();

    /// <summary>Adverts nobody asked for. The town's own shops don't need them.</summary>
    public static bool ForcedAds { get; private set; }

    public static bool NoAdsBought => Game.Store.Get(NoAdsKey, false);
    public static bool AdsRemoved => NoAdsBought || StationVip.IsActive;
    public static bool AreForcedAdsUnlocked => Game.Store.Get(CasinoExitAdsUnlockedKey, false);
    public static bool IsFullscreenAdShowing => Instance is { rewardedShowPending: true };
    public static bool LoadingBehindCover => Instance?.IsLoading ?? false;
    bool IsLoading => service.IsLoading;
    public double SecondsUntilRewarded => service.SecondsUntilRewarded;

    public static void Reset() => ForcedAds = Services.Settings.ForcedAds;

    protected override void Created()
    {
        base.Created();
        StationVip.Changed.Add(RefreshBannerVisibility);
    }

    /// <summary>No more forced adverts, in this run and all later ones.</summary>
    public static void RemoveAds()
    {
        Game.Store.Set(NoAdsKey, true);
        StationPreferenceBatch.Save();
        Instance?.RefreshBannerVisibility();
    }

    // the strip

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

    public void RefreshBannerVisibility() => service.ShowBanner(
        ForcedAds && AreForcedAdsUnlocked && !AdsRemoved && bannerHideCount == 0 && !BootGame.PreparingStation && PrivacyFlow.CanShowAds);

    public void SetForcedAds(bool on)
    {
        ForcedAds = on;
        RefreshBannerVisibility();
    }

    /// <summary>A new player is left in peace until he has seen the casino.</summary>
    public void PrepareForCasinoExit()
    {
        if (AreForcedAdsUnlocked)
            return;
        App.Store.Set(CasinoExitAdsUnlockedKey, true);
        StationPreferenceBatch.Save();
    }

    public void OnCasinoExited()
    {
        PrepareForCasinoExit();
        RefreshBannerVisibility();
    }

    // spots that pay

    /// <summary>With a key: also when the VIP pass pays out without a spot.</summary>
    public bool IsRewardedVideoAdAvailable(string? vipKey = null) =>
        StationVip.Covers(vipKey) || Services.Settings.Spots && PrivacyFlow.CanShowAds && !rewardedShowPending && service.IsRewardedReady;

    /// <summary>False, and no signal, when there is nothing to show.</summary>
    public bool TryShowRewardedAd(string placementKey, string? vipKey = null)
    {
        if (!IsRewardedVideoAdAvailable(vipKey ?? placementKey))
            return false;
        ShowRewardedAd(placementKey, vipKey);
        return true;
    }

    /// <param name="vipKey">What the VIP pass knows it by, when that is not the placement.</param>
    public void ShowRewardedAd(string placementKey, string? vipKey = null)
    {
        if (StationVip.Covers(vipKey ?? placementKey))
        {
            Run(GrantVipReward(placementKey, vipKey ?? placementKey));
            return;
        }
        if (!IsRewardedVideoAdAvailable())
        {
            JourneyAnalytics.Ad(AdAction.FailedShow, AdType.RewardedVideo, placementKey, AdError.NoFill);
            RewardHidden.Raise();
            return;
        }
        rewardedShowPending = true;
        service.ShowRewarded(placementKey,
            earned: () =>
            {
                JourneyAnalytics.RewardedCompleted(placementKey);
                RewardSuccess.Raise();
            },
            closed: () =>
            {
                rewardedShowPending = false;
                RewardHidden.Raise();
            });
    }

    // One frame later, as after a spot: whoever asked may still be getting ready to listen.
    static IEnumerator<Wait> GrantVipReward(string placementKey, string vipKey)
    {
        yield return Wait.Frame;
        using (StationPreferenceBatch.Begin())
        {
            if (StationVip.TryUse(vipKey))
            {
                JourneyAnalytics.Vip("Reward", placementKey);
                RewardSuccess.Raise();
            }
        }
        RewardHidden.Raise();
    }
}
