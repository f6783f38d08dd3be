using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Shows adverts that pay for being watched. Whoever offers something for one listens to both signals, asks for the advert, pays on
/// success and stops listening at whichever comes first.
/// </summary>
public sealed class RewardedAds : Singleton<RewardedAds>
{
    const double LateReward = 2; // seconds for which a reward is waited for after the advert has closed

    string placement = "none";
    bool showPending, loadDeferred, rewardGranted, hidden;
    Delay retry = null!;
    Delay? lateReward;

    /// <summary>The reward is due.</summary>
    public static Signal RewardSuccess { get; } = Game.Signal();
    /// <summary>The advert is over, watched or not, or there was none. Always comes, and always after the success.</summary>
    public static Signal RewardHidden { get; } = Game.Signal();

    public static bool IsShowing => Active is { showPending: true };
    public static double SecondsUntilRewarded => Services.Ads.SecondsUntilRewarded;

    static bool MayReward => Services.Settings.RewardedAds && !AdMediationManager.ReviewMode;
    bool IsRewardedAdReady =>
        MayReward && AdMediationManager.HasStarted && !AdMediationManager.ShowsHeld.Any && !Adverts.Fullscreen.Any &&
        lateReward is not { IsSet: true } && Services.Ads.IsReady(AdKind.Rewarded);

    protected override void Created()
    {
        base.Created();
        retry = new(Node);
        Adverts.Fullscreen.While(() => showPending);
        AdMediationManager.ServiceStarted.Add(Load);
        AdMediationManager.News.Add(Hear);
    }

    protected override void Update()
    {
        if (loadDeferred && !AdMediationManager.LoadsHeld.Any)
            Load();
    }

    /// <summary>With a key: also when the VIP pass pays out without an advert.</summary>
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
            Deeds.Tell(new AdvertMissed(placementKey));
            RewardHidden.Raise();
            return;
        }
        placement = placementKey;
        showPending = true;
        rewardGranted = hidden = false;
        Deeds.Tell(new AdvertAccepted(placement));
        Services.Ads.Show(AdKind.Rewarded, placement);
    }

    // One frame later, as after an advert: whoever asked may still be getting ready to listen.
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

    void Load()
    {
        loadDeferred = MayReward && AdMediationManager.LoadsHeld.Any;
        if (MayReward && !loadDeferred)
            Services.Ads.Load(AdKind.Rewarded);
    }

    void Hear(AdNews news)
    {
        if (news.Kind != AdKind.Rewarded)
            return;
        if (news.Step is AdStep.Hidden or AdStep.DisplayFailed)
            showPending = false;
        Deeds.Tell(new AdvertProgressed(news.Step, placement));
        switch (news.Step)
        {
            case AdStep.LoadFailed:
                The.AdMediation.Retry(retry, Load);
                break;
            case AdStep.RewardReceived:
                OnRewarded();
                break;
            case AdStep.Hidden:
                OnHidden();
                break;
            case AdStep.DisplayFailed:
                RewardHidden.Raise();
                Load();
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
        // Who hears of the end stops listening, and the player would have watched for nothing.
        if (!rewardGranted && Services.Ads.RewardsLate)
            lateReward = After(LateReward, RewardHidden.Raise);
        else
            RewardHidden.Raise();
        Load();
    }
}
