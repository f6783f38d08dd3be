using static Tollaven.StationExpansionCatalog;

namespace Tollaven;

/// <summary>
/// Offers a business that the player can afford. Each one is offered only once, even if the player closes the tablet without buying it.
/// </summary>
sealed class ExpandLesson : ServiceLesson
{
    const double OfferCooldown = 120;

    Entry offer = entries[0];
    double nextOffer;
    bool tabletOpened;

    public override string AnalyticsName => "Expand" + PascalCase(offer.id);

    public static bool HasOfferedAll =>
        Array.TrueForAll(entries, static each => Flags.Saved(each.offeredFlag) || StationExpansions.IsOwned(each.id));

    string Hint => "expand_" + offer.id;

    /// <summary>True for the fuel dock, which is sold on the boat market's tablet.</summary>
    static bool IsOnHarbourTablet(Entry offer) => offer.id == StraitArea.Id;

    protected override bool IsDue()
    {
        if (Game.App.Real.Now < nextOffer || !SimulationOnboarding.ReadyToBegin
            || Array.Find(entries, IsAffordable) is not { } found)
            return false;
        (offer, tabletOpened) = (found, false);
        VeltrixTracking.HintOffered(Hint);
        return true;
    }

    static bool IsAffordable(Entry offer)
    {
        var firstUpgrade = ShopRenovation.Find(offer.id)?.FirstUpgradePrice ?? 0;
        return !Flags.Saved(offer.offeredFlag) && (!IsOnHarbourTablet(offer) || HarbourMarket.Orders != null)
            && The.Cash.CanPay(offer.price + firstUpgrade)
            && StationExpansions.StateOf(offer, The.Stars.level) == StationExpansions.State.Ready;
    }

    protected override bool Advance()
    {
        if (StationExpansions.IsOwned(offer.id))
            Answer(accepted: true);
        else if (Tablet.isOpen && (IsGuiding || tabletOpened))
        {
            tabletOpened = true;
            // Only the Expand page is switched to the harbour. On other pages, the player may be ordering for the station.
            if (IsOnHarbourTablet(offer) && Tablet.OnboardingTablet is { HarbourMode: false, ShownPage: TabletExpandPage } tablet)
            {
                tablet.ShowHarbour(true);
                tablet.Show<TabletExpandPage>();
            }
            return true;
        }
        else if (tabletOpened)
        {
            Answer(accepted: false);
            nextOffer = Game.App.Real.Now + OfferCooldown;
        }
        else if (!The.Cash.CanPay(offer.price))
        {
            VeltrixTracking.HintDropped(Hint);
            Drop();
        }
        return MayInterrupt;
    }

    void Answer(bool accepted)
    {
        VeltrixTracking.HintAnswered(Hint, accepted);
        Finish(offer.offeredFlag, accepted ? ProgressionStatus.Complete : ProgressionStatus.Fail);
    }

    public override void Guide()
    {
        if (!Tablet.isOpen)
            The.Guidance.UI(IsOnHarbourTablet(offer) ? The.Hud.harbour : The.Hud.shop, "EXPAND YOUR STATION", offer.lines.Afford);
        else if (Tablet.OnboardingTablet.ExpandNavigationForOnboarding is { } tab)
            The.Guidance.UI(tab, "OPEN EXPAND", "Tap Expand to see the new businesses you can open at your station.");
        else if (Tablet.OnboardingTablet.ExpandUnlockForOnboarding(offer.id) is { } unlock)
            The.Guidance.UI(unlock, offer.lines.Unlock.Title, offer.lines.Unlock.Body);
    }
}
