using static Tollaven.StationServiceOnboarding;

namespace Tollaven;

/// <summary>The boat market's lesson: order the first box, then hire the stocker who carries it in.</summary>
sealed class BoatMarketLesson() : StaffedLesson(HarbourArea.Id, MarketOrdered, MarketDone)
{
    OrderItemData? firstOrder;

    public override string AnalyticsName => "BoatMarket";
    protected override Worker Worker => field ??= Worker.Named(HarbourArea.Stocker.name)!;
    protected override string Visit => "VISIT YOUR BOAT MARKET";
    static bool OrderingAtMarina => Tablet is { isOpen: true, OnboardingTablet.HarbourMode: true };

    protected override bool WantsFirstJob()
    {
        if (HarbourMarket.Stock.IsAnyStocked)
        {
            RecordHarbourOrder();
            return false;
        }
        firstOrder ??= ShelvedProduct(Aisles.Snacks) ?? ShelvedProduct(Aisles.Drinks);
        if (firstOrder == null)
            return false;
        // Players who spent the added money on something else are left alone until they have earned enough for the box.
        var canPay = OrderingAtMarina ? TopUp.CanPay(firstOrder, Flags, MarketCashAdded)
            : The.Cash.CanPay(firstOrder.BoxPrice) || !Flags.Saved(MarketCashAdded);
        return canPay && !IsPlayerBusy;
    }

    /// <summary>Returns the first product that the player can order and has a shelf for.</summary>
    static OrderItemData? ShelvedProduct(Aisles aisle)
    {
        foreach (var item in Catalogue.Items)
        {
            if (item.harbourAisle == aisle && !item.NeedsAdvert && item.levelToOrder <= The.Stars.level && HarbourMarket.Stock.Takes(item))
                return item;
        }
        return null;
    }

    protected override void GuideFirstJob()
    {
        if (OrderingAtMarina && firstOrder!.harbourAisle == Aisles.Snacks)
            OrderGuide.ToSnack(firstOrder);
        else if (OrderingAtMarina)
            OrderGuide.ToDrink(firstOrder!, "Add one of the highlighted items to your cart.");
        else if (!The.Guidance.CloseTablet(Visit, "Close the tablet. Your boat market is open on the quay."))
        {
            The.Guidance.UI(The.Hud.harbour, "OPEN YOUR MARINA TABLET",
                "Your boat market's shelves are empty. Tap the Harbour button to open your Marina tablet.");
        }
    }
}
