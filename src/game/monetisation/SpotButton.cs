using Tollaven.Engine;

namespace Tollaven;

/// <summary>A button that pays for watching a spot, or at once with the VIP pass. It can't be pressed while there is no spot.</summary>
public sealed class SpotButton : StationButton
{
    const double AskAgain = 1;

    readonly string placement;
    readonly Action reward;

    public SpotButton(string text, string placement, Action reward) : base(text, Style.Secondary)
    {
        (this.placement, this.reward) = (placement, reward);
        Icon = "Video";
        Clicked.Add(Watch);
        Add(new Watcher(this));
        VipRewardBadge.Attach(this, placement);
    }

    /// <summary>What the reports are told when the button goes away.</summary>
    public string hiddenReason = "user_closed";

    /// <summary>The spot runs: nothing else may take the reward meanwhile.</summary>
    public bool IsWaiting { get; private set; }

    void Watch()
    {
        if (IsWaiting)
            return;
        IsWaiting = true;
        AdMediationManager.RewardSuccess.Add(Succeeded);
        AdMediationManager.RewardHidden.Add(StopWaiting);
        if (!AdMediationManager.Instance!.TryShowRewardedAd(placement))
            StopWaiting();
    }

    void Succeeded()
    {
        StopWaiting();
        reward();
    }

    void StopWaiting()
    {
        IsWaiting = false;
        AdMediationManager.RewardSuccess.Remove(Succeeded);
        AdMediationManager.RewardHidden.Remove(StopWaiting);
    }

    sealed class Watcher(SpotButton button) : Component
    {
        double next;

        protected override void Enabled()
        {
            next = 0;
            JourneyAnalytics.RewardedOffer(button.placement);
        }

        protected override void Update()
        {
            if (Clock.Now < next && !button.IsWaiting)
                return;
            next = Clock.Now + AskAgain;
            button.Disabled = button.IsWaiting || AdMediationManager.Instance is not { } ads ||
                !ads.IsRewardedVideoAdAvailable(button.placement);
        }

        protected override void Disabled()
        {
            button.StopWaiting();
            VeltrixTracking.RewardedOfferHidden(button.placement, button.hiddenReason);
        }
    }
}
