namespace Tollaven;

/// <summary>Reports what is told of adverts that pay, of the VIP pass, and of the store.</summary>
public static class StoreReports
{
    public static void Listen()
    {
        Deeds.Hear<SpotOffered>(spot => JourneyAnalytics.RewardedOffer(spot.Placement, spot.IsPopup));
        Deeds.Hear<SpotOfferGone>(spot => VeltrixTracking.RewardedOfferHidden(spot.Placement, spot.Reason));
        Deeds.Hear<SpotMissed>(spot => Tell(AdAction.FailedShow, spot.Placement, AdError.NoFill));
        Deeds.Hear<SpotAccepted>(spot =>
        {
            JourneyAnalytics.RewardedAccepted(spot.Placement);
            VeltrixTracking.AdShowRequested("rewarded");
        });
        Deeds.Hear<SpotWent>(Follow);
        Deeds.Hear<PassUsed>(pass => JourneyAnalytics.Vip(pass.What, pass.Detail));

        Deeds.Hear<PurchaseBegan>(purchase =>
        {
            JourneyAnalytics.PurchaseStarted(purchase.ProductId);
            VeltrixTracking.PurchaseViewOpened(purchase.ProductId, purchase.Price, purchase.Currency);
            AppEventsLog.CheckoutStarted(purchase.ProductId, purchase.Price, purchase.Currency);
        });
        Deeds.Hear<PurchaseFailed>(purchase =>
        {
            JourneyAnalytics.PurchaseFailed(purchase.ProductId, purchase.Reason);
            VeltrixTracking.PurchaseFinished(purchase.ProductId, converted: false,
                purchase.Price, VeltrixTracking.PurchaseReason(purchase.Reason), purchase.Currency);
        });
        Deeds.Hear<Purchased>(purchase => RevenueAnalytics.Instance?.Purchase(
            purchase.Receipt, purchase.IsPass ? "subscription" : "pack", purchase.Price, purchase.Currency));
    }

    static void Follow(SpotWent spot)
    {
        switch (spot.Step)
        {
            case AdStep.Displayed:
                Tell(AdAction.Show, spot.Placement);
                JourneyAnalytics.RewardedShown(spot.Placement);
                break;
            case AdStep.Clicked:
                Tell(AdAction.Clicked, spot.Placement);
                break;
            case AdStep.RewardReceived:
                Tell(AdAction.RewardReceived, spot.Placement);
                JourneyAnalytics.RewardedCompleted(spot.Placement);
                JourneyAnalytics.RewardedGranted(spot.Placement);
                break;
            case AdStep.Hidden:
                VeltrixTracking.AdFinished();
                JourneyAnalytics.RewardedClosed();
                break;
            case AdStep.DisplayFailed:
                Tell(AdAction.FailedShow, spot.Placement, AdError.Unknown);
                VeltrixTracking.AdFinished();
                break;
        }
    }

    static void Tell(AdAction action, string placement, AdError error = AdError.None) =>
        JourneyAnalytics.Ad(action, AdType.RewardedVideo, placement, error);
}
