/*
 * Leads the player to buy a business he can afford, one offer at a time. IsDue picks the offer and
 * resets the state, Advance watches for a purchase, a closed tablet or spent money, and Guide
 * points at the next control to tap. The chosen offer and tabletOpened are shared by all three, so
 * Advance and Guide rely on IsDue having picked first.
 */
namespace Tollaven;

/// <summary>Offers a business that the player can afford. If he closes the tablet on it, it is never offered again.</summary>
sealed class ExpandLesson : ServiceLesson
{
    const double OfferCooldown = 120;

    ExpansionOffer offer = ExpansionOffer.All[0];
    double nextOffer;
    bool tabletOpened;

    public override string AnalyticsName => offer.AnalyticsName;

    /// <summary>The dock is offered on the boat market's tablet.</summary>
    static bool IsAtMarina(ExpansionOffer offer) => offer.Id == StationExpansions.BoatFuel;

    protected override bool IsDue()
    {
        // Find takes the first match, so the order of ExpansionOffer.All decides which of several
        // affordable businesses is offered.
        if (Game.App.Real.Now < nextOffer || !StationExpansionOnboarding.ReadyToBegin
            || Array.Find(ExpansionOffer.All, IsAffordable) is not { } found)
            return false;
        (offer, tabletOpened) = (found, false);
        VeltrixTracking.HintOffered(offer.Hint);
        return true;
    }

    static bool IsAffordable(ExpansionOffer offer)
    {
        // The coffee shop must be affordable together with its first upgrade. At 1000 plus 300,
        // say, it comes up at 1300, while Advance keeps a begun offer going down to 1000.
        var firstUpgrade = offer.Id == CoffeeShopRenovation.Id ? CoffeeShopRenovation.Active!.FirstUpgradePrice : 0;
        return !Flags.Saved(offer.Flag) && (!IsAtMarina(offer) || HarbourMarket.Orders != null)
            && The.Cash.CanPay(offer.Entry.price + firstUpgrade)
            && StationExpansions.StateOf(offer.Entry, The.Stars.level) == StationExpansions.State.Ready;
    }

    protected override bool Advance()
    {
        // Ownership is tested first, so a purchase counts as accepted even if the tablet is
        // already closed again.
        if (StationExpansions.IsOwned(offer.Id))
            Answer(accepted: true);
        else if (Tablet.isOpen && (IsGuiding || tabletOpened))
        {
            // From here on a closed tablet means a refusal. One that was open before any guiding
            // does not count.
            tabletOpened = true;
            // Whoever took it out to order for the station is left in the station's shop.
            if (IsAtMarina(offer) && Tablet.OnboardingTablet is { HarbourMode: false, ShownPage: TabletExpandPage } tablet)
            {
                tablet.ShowHarbour(true);
                tablet.Show<TabletExpandPage>();
            }
            return true;
        }
        else if (tabletOpened)
        {
            Answer(accepted: false);
            // Holds back every offer, not just this one: a refusal at second 500 keeps IsDue false
            // until 620.
            nextOffer = Game.App.Real.Now + OfferCooldown;
        }
        else if (!The.Cash.CanPay(offer.Entry.price))
        {
            // Running out of money is not a refusal, so Answer is not called and this branch
            // finishes no flag.
            VeltrixTracking.HintDropped(offer.Hint);
            Drop();
        }
        return MayInterrupt;
    }

    void Answer(bool accepted)
    {
        VeltrixTracking.HintAnswered(offer.Hint, accepted);
        Finish(offer.Flag, accepted ? ProgressionStatus.Complete : ProgressionStatus.Fail);
    }

    public override void Guide()
    {
        if (!Tablet.isOpen)
            Guidance.UI(IsAtMarina(offer) ? The.Hud.harbour : The.Hud.shop, "EXPAND YOUR STATION", offer.Afford);
        else if (Tablet.OnboardingTablet.ExpandNavigationForOnboarding is { } tab)
            Guidance.UI(tab, "OPEN EXPAND", "Tap Expand to see the new businesses you can open at your station.");
        else if (Tablet.OnboardingTablet.ExpandUnlockForOnboarding(offer.Id) is { } unlock)
            Guidance.UI(unlock, offer.Unlock.Title, offer.Unlock.Body);
    }
}
