using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Makes a button give a reward for watching an advert, or at once with the VIP pass. Without either, the button is disabled.
/// </summary>
public sealed class AdvertOffer(Button button, string placement, Action reward) : Component
{
    const double CheckInterval = 1, CardRest = 2;

    double next;

    /// <summary>The reason that the reports give when the button disappears.</summary>
    public string hiddenReason = "user_closed";
    /// <summary>For the reports: the button is in a window that has no other purpose.</summary>
    public bool isPopup;

    /// <summary>A card on the tablet. It isn't reported as an offer, and stays disabled for a moment after each advert.</summary>
    public bool IsCard { get; init; }
    /// <summary>The advert for this button is running, so the next reward belongs to this button.</summary>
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
        next = Clock.Now + CheckInterval;
        button.Disabled = IsWaiting || !The.RewardedAds.IsRewardedVideoAdAvailable(placement);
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
