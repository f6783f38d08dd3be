using Tollaven.Engine;

namespace Tollaven;

// Spots that pay. Whoever offers something for one listens to both signals, asks for the spot, pays on success and stops listening at
// whichever comes first.
public sealed partial class AdMediationManager
{
    const double LateReward = 2; // seconds for which a reward is waited for after the spot has closed
    const double TooSoon = 60; // a forced spot that is due within these seconds is put off by one that pays

    string rewardedPlacement = "none";
    bool rewardedShowPending, rewardedLoadDeferred, rewardGranted, rewardedHidden;
    Delay rewardedRetry = null!;
    Delay? lateReward;

    /// <summary>The reward is due.</summary>
    public static Signal RewardSuccess { get; } = Game.Signal();
    /// <summary>The spot is over, watched or not, or there was none. Always comes, and always after the success.</summary>
    public static Signal RewardHidden { get; } = Game.Signal();

    public double SecondsUntilRewarded => Service.SecondsUntilRewarded;

    static bool MayReward => Services.Settings.Spots && !ReviewMode;
    bool IsRewardedAdReady => MayReward && sdkInitialized && PrivacyFlow.CanShowAds && !FullscreenAdOpen &&
        lateReward is not { IsSet: true } && Service.IsReady(AdKind.Rewarded);

    /// <summary>With a key: also when the VIP pass pays out without a spot.</summary>
    public bool IsRewardedVideoAdAvailable(string? vipKey = null) => StationVip.Covers(vipKey) || IsRewardedAdReady;

    /// <summary>False, and no signal, when there is nothing to show.</summary>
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
            JourneyAnalytics.Ad(AdAction.FailedShow, AdType.RewardedVideo, placementKey, AdError.NoFill);
            RewardHidden.Raise();
            return;
        }
        if (SecondsUntilInterstitial < TooSoon)
            lastIntersitialTime = App.Game.Now;
        (rewardedPlacement, rewardedShowPending, rewardGranted, rewardedHidden) = (placementKey, true, false, false);
        JourneyAnalytics.RewardedAccepted(placementKey);
        VeltrixTracking.AdShowRequested("rewarded");
        Service.Show(AdKind.Rewarded, placementKey);
    }

    // One frame later, as after a spot: whoever asked may still be getting ready to listen.
    static IEnumerator<Wait> GrantVipReward(string placementKey)
    {
        yield return Wait.Frame;
        using (StationPreferenceBatch.Begin())
        {
            if (StationVip.TryUse(placementKey))
            {
                JourneyAnalytics.VipReward(placementKey);
                RewardSuccess.Raise();
            }
        }
        RewardHidden.Raise();
    }

    void LoadRewardedAd()
    {
        rewardedLoadDeferred = MayReward && !PrivacyFlow.CanLoadAds;
        if (MayReward && !rewardedLoadDeferred)
            Service.Load(AdKind.Rewarded);
    }

    void HearOfRewarded(AdStep step)
    {
        switch (step)
        {
            case AdStep.Loaded:
                retryAttempt = 0;
                break;
            case AdStep.LoadFailed:
                Retry(rewardedRetry, LoadRewardedAd);
                break;
            case AdStep.Displayed:
                JourneyAnalytics.Ad(AdAction.Show, AdType.RewardedVideo, rewardedPlacement);
                JourneyAnalytics.RewardedShown(rewardedPlacement);
                break;
            case AdStep.Clicked:
                JourneyAnalytics.Ad(AdAction.Clicked, AdType.RewardedVideo, rewardedPlacement);
                break;
            case AdStep.RewardReceived:
                OnRewardedAdReceivedRewardEvent();
                break;
            case AdStep.Hidden:
                OnRewardedAdHiddenEvent();
                break;
            case AdStep.DisplayFailed:
                rewardedShowPending = false;
                JourneyAnalytics.Ad(AdAction.FailedShow, AdType.RewardedVideo, rewardedPlacement, AdError.Unknown);
                VeltrixTracking.AdFinished();
                RewardHidden.Raise();
                LoadRewardedAd();
                break;
        }
    }

    void OnRewardedAdReceivedRewardEvent()
    {
        JourneyAnalytics.Ad(AdAction.RewardReceived, AdType.RewardedVideo, rewardedPlacement);
        JourneyAnalytics.RewardedCompleted(rewardedPlacement);
        JourneyAnalytics.RewardedGranted(rewardedPlacement);
        rewardGranted = true;
        if (rewardedHidden)
            RestartIntervalAfterRewarded();
        RewardSuccess.Raise();
        if (lateReward is not { IsSet: true })
            return;
        lateReward.Cancel();
        RewardHidden.Raise();
    }

    void OnRewardedAdHiddenEvent()
    {
        (rewardedShowPending, rewardedHidden) = (false, true);
        VeltrixTracking.AdFinished();
        JourneyAnalytics.RewardedClosed();
        if (rewardGranted)
            RestartIntervalAfterRewarded();
        // Who hears of the end stops listening, and the player would have watched for nothing.
        if (!rewardGranted && Service.RewardsLate)
            lateReward = After(LateReward, RewardHidden.Raise);
        else
            RewardHidden.Raise();
        LoadRewardedAd();
    }

    void RestartIntervalAfterRewarded() =>
        (lastIntersitialTime, firstInterstitialNotBefore) = (App.Game.Now, App.Real.Now + InterFreqTime);
}
