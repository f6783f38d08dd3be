using Tollaven.Engine;

namespace Tollaven;

/// <summary>Makes a button pay for watching an advert, or at once with the VIP pass. While there is none, it can't be pressed.</summary>
public sealed class AdvertOffer(Button button, string placement, Action reward) : Component
{
    const double AskAgain = 1, CardRest = 2;

    double next;

    /// <summary>What the reports are told when the button goes away.</summary>
    public string hiddenReason = "user_closed";
    /// <summary>For the reports: the offer's window is there for nothing else.</summary>
    public bool isPopup;

    /// <summary>One card among many on the tablet: nobody was asked about it, and it rests a moment after any advert.</summary>
    public bool IsCard { get; init; }
    /// <summary>The advert runs: nothing else may take the reward meanwhile.</summary>
    public bool IsWaiting { get; private set; }

    protected override void Created()
    {
        button.Clicked.Add(Watch);
        VipRewardBadge.Attach(button, placement);
    }

    protected override void Enabled()
    {
        next = 0;
        if (!IsCard && !OnboardingModalScope.Rehearsing)
            Deeds.Tell(new AdvertOffered(placement, isPopup));
        RewardedAds.RewardSuccess.Add(RewardSuccess);
        RewardedAds.RewardHidden.Add(RewardHidden);
    }

    protected override void Disabled()
    {
        IsWaiting = false;
        RewardedAds.RewardSuccess.Remove(RewardSuccess);
        RewardedAds.RewardHidden.Remove(RewardHidden);
        if (!OnboardingModalScope.Rehearsing)
            Deeds.Tell(new AdvertOfferGone(placement, hiddenReason));
    }

    protected override void Update()
    {
        if (Clock.Now < next && !IsWaiting)
            return;
        next = Clock.Now + AskAgain;
        button.Disabled = IsWaiting || RewardedAds.Active is not { } ads || !ads.IsRewardedVideoAdAvailable(placement);
    }

    void Watch()
    {
        if (IsWaiting)
            return;
        IsWaiting = true;
        if (!The.RewardedAds.TryShowRewardedAd(placement))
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
        next = Clock.Now + (IsCard ? CardRest : 0);
        button.Disabled |= IsCard;
    }
}
