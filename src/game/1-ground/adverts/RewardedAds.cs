using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Shows adverts that reward the player for watching. To offer a reward, listen to both signals, ask for the advert and pay on
/// RewardSuccess. Stop listening at the first signal.
/// </summary>
public sealed class RewardedAds : Singleton<RewardedAds>
{
    const double LateReward = 2; // seconds to wait for the reward after the advert has closed

    readonly FullscreenAd ad = new(AdKind.Rewarded, () => Services.Settings.RewardedAds && !AdMediationManager.ReviewMode);
    string placement = "none";
    bool rewardGranted, hidden;
    Delay? lateReward;

    /// <summary>Raised when the player has earned the reward.</summary>
    public static Signal RewardSuccess { get; } = Game.Signal();
    /// <summary>Raised at the end of every attempt, even if there was no advert. If there is a reward, RewardSuccess comes first.</summary>
    public static Signal RewardHidden { get; } = Game.Signal();

    public static bool IsShowing => Active is { ad.IsShowing: true };
    public static double SecondsUntilRewarded => Services.Ads.SecondsUntilRewarded;

    bool IsRewardedAdReady => ad.IsReady && lateReward is not { IsSet: true };

    protected override void Created()
    {
        base.Created();
        Add(ad).Progressed.Add(Follow);
        AdMediationManager.ServiceStarted.Add(ad.Load);
    }

    /// <summary>With a key, also true if the VIP pass gives that reward without an advert.</summary>
    public bool IsRewardedVideoAdAvailable(string? vipKey = null) => StationVip.Covers(vipKey) || IsRewardedAdReady;

    /// <summary>If there is nothing to show, returns false and raises no signal.</summary>
    public bool TryShowRewardedAd(string placementKey)
    {
        if (!IsRewardedVideoAdAvailable(placementKey))
            return false;
        ShowRewardedAd(placementKey);
        return true;
    }

    public void ShowRewardedAd(string placementKey)
    {
        if (StationVip.Covers(placementKey))
        {
            Run(GrantVipReward(placementKey));
            return;
        }
        if (!IsRewardedAdReady)
        {
            Deeds.Tell(new AdvertMissed(placementKey));
            RewardHidden.Raise();
            return;
        }
        placement = placementKey;
        rewardGranted = hidden = false;
        Deeds.Tell(new AdvertAccepted(placement));
        ad.Show(placement);
    }

    // Waits a frame, because the caller may only start to listen after this call.
    static IEnumerator<Wait> GrantVipReward(string placementKey)
    {
        yield return Wait.Frame;
        using (StationPreferenceBatch.Begin())
        {
            if (StationVip.TryUse(placementKey))
            {
                Deeds.Tell(new PassUsed("Reward", placementKey));
                RewardSuccess.Raise();
            }
        }
        RewardHidden.Raise();
    }

    void Follow(AdNews news)
    {
        Deeds.Tell(new AdvertProgressed(news.Step, placement));
        switch (news.Step)
        {
            case AdStep.LoadFailed:
                ad.LoadLater();
                break;
            case AdStep.RewardReceived:
                OnRewarded();
                break;
            case AdStep.Hidden:
                OnHidden();
                break;
            case AdStep.DisplayFailed:
                RewardHidden.Raise();
                break;
        }
    }

    void OnRewarded()
    {
        rewardGranted = true;
        if (hidden)
            Deeds.Tell(new AdvertWatched(placement));
        RewardSuccess.Raise();
        if (lateReward is not { IsSet: true })
            return;
        lateReward.Cancel();
        RewardHidden.Raise();
    }

    void OnHidden()
    {
        hidden = true;
        if (rewardGranted)
            Deeds.Tell(new AdvertWatched(placement));
        // The listeners leave at RewardHidden. If it came before a late reward, the player would get nothing.
        if (!rewardGranted && Services.Ads.RewardsLate)
            lateReward = After(LateReward, RewardHidden.Raise);
        else
            RewardHidden.Raise();
    }
}
