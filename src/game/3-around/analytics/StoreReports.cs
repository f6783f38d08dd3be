namespace Tollaven;

/// <summary>Turns deeds about rewarded adverts, the VIP pass and the store into reports.</summary>
public static class StoreReports
{
    public static void Listen()
    {
        Deeds.Hear<AdvertOffered>(advert => JourneyAnalytics.RewardedOffer(advert.Placement, advert.IsPopup));
        Deeds.Hear<AdvertOfferGone>(advert => VeltrixTracking.RewardedOfferHidden(advert.Placement, advert.Reason));
        Deeds.Hear<AdvertMissed>(advert => ReportAd(AdAction.FailedShow, advert.Placement, AdError.NoFill));
        Deeds.Hear<AdvertAccepted>(advert =>
        {
            JourneyAnalytics.RewardedAccepted(advert.Placement);
            VeltrixTracking.AdShowRequested("rewarded");
        });
        Deeds.Hear<AdvertProgressed>(ReportStep);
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
        Deeds.Hear<Purchased>(purchase => The.Revenue.Purchase(
            purchase.Receipt, purchase.IsPass ? "subscription" : "pack", purchase.Price, purchase.Currency));
    }

    static void ReportStep(AdvertProgressed advert)
    {
        switch (advert.Step)
        {
            case AdStep.Displayed:
                ReportAd(AdAction.Show, advert.Placement);
                JourneyAnalytics.RewardedShown(advert.Placement);
                break;
            case AdStep.Clicked:
                ReportAd(AdAction.Clicked, advert.Placement);
                break;
            case AdStep.RewardReceived:
                ReportAd(AdAction.RewardReceived, advert.Placement);
                JourneyAnalytics.RewardedCompleted(advert.Placement);
                JourneyAnalytics.RewardedGranted(advert.Placement);
                break;
            case AdStep.Hidden:
                VeltrixTracking.AdFinished();
                JourneyAnalytics.RewardedClosed();
                break;
            case AdStep.DisplayFailed:
                ReportAd(AdAction.FailedShow, advert.Placement, AdError.Unknown);
                VeltrixTracking.AdFinished();
                break;
        }
    }

    static void ReportAd(AdAction action, string placement, AdError error = AdError.None) =>
        JourneyAnalytics.Ad(action, AdType.RewardedVideo, placement, error);
}
