using Tollaven.Engine;

namespace Tollaven;

/// <summary>Makes a button pay for watching a spot, or at once with the VIP pass. While there is none, it can't be pressed.</summary>
public sealed class SpotOffer(Button button, string placement, Action reward) : Component
{
    const double AskAgain = 1;

    double next;

    /// <summary>What the reports are told when the button goes away.</summary>
    public string hiddenReason = "user_closed";
    /// <summary>For the reports: its window is there for nothing else.</summary>
    public bool isPopup;

    /// <summary>Seconds for which it can't be pressed after any spot.</summary>
    public double Rest { get; init; }
    /// <summary>False where it is one card among many, which nobody was asked about.</summary>
    public bool IsReported { get; init; } = true;
    /// <summary>The spot runs: nothing else may take the reward meanwhile.</summary>
    public bool IsWaiting { get; private set; }

    protected override void Created()
    {
        button.Clicked.Add(Watch);
        VipRewardBadge.Attach(button, placement);
    }

    protected override void Enabled()
    {
        next = 0;
        if (IsReported && !OnboardingModalScope.Rehearsing)
            JourneyAnalytics.RewardedOffer(placement, isPopup);
        AdMediationManager.RewardSuccess.Add(RewardSuccess);
        AdMediationManager.RewardHidden.Add(RewardHidden);
    }

    protected override void Disabled()
    {
        IsWaiting = false;
        AdMediationManager.RewardSuccess.Remove(RewardSuccess);
        AdMediationManager.RewardHidden.Remove(RewardHidden);
        if (!OnboardingModalScope.Rehearsing)
            VeltrixTracking.RewardedOfferHidden(placement, hiddenReason);
    }

    protected override void Update()
    {
        if (Clock.Now < next && !IsWaiting)
            return;
        next = Clock.Now + AskAgain;
        button.Disabled = IsWaiting || AdMediationManager.Instance is not { } ads || !ads.IsRewardedVideoAdAvailable(placement);
    }

    void Watch()
    {
        if (IsWaiting)
            return;
        IsWaiting = true;
        if (!AdMediationManager.Instance!.TryShowRewardedAd(placement))
            IsWaiting = false;
    }

    void RewardSuccess()
    {
        if (!IsWaiting)
            return;
        IsWaiting = false;
        reward();
    }

    void RewardHidden()
    {
        IsWaiting = false;
        next = Clock.Now + Rest;
        button.Disabled |= Rest > 0;
    }
}
