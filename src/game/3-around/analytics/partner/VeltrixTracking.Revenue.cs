namespace Tollaven;

// Adverts, what is offered for them, and the store.
public static partial class VeltrixTracking
{
    const string AdOpenKey = "Veltrix.FullscreenAdOpen";
    const string Collected = "reward_collected";

    /// <param name="kind">"interstitial" or "rewarded".</param>
    public static void AdShowRequested(string kind)
    {
        if (Current is not { } now)
            return;
        FinishAd(now);
        Tell("ad_started", "type", now.fullscreenAd = kind, "ads_in_set", 1, "ad_number", 1);
        Game.Store.Set(AdOpenKey, kind);
        JourneyAnalytics.SaveThisFrame();
        PlayerView.Cover(kind == "rewarded" ? "rewarded_ad" : "interstitial_ad");
    }

    public static void AdFinished()
    {
        PlayerView.Cover(null);
        TakeOpenAd();
        if (Current is { } now)
            FinishAd(now);
    }

    static void FinishAd(Told now)
    {
        if (now.fullscreenAd != null)
            Tell("ad_finished", "type", now.fullscreenAd);
        now.fullscreenAd = null;
    }

    static string? TakeOpenAd()
    {
        if (!Game.Store.Has(AdOpenKey))
            return null;
        var kind = Game.Store.Get(AdOpenKey, "interstitial");
        Game.Store.Delete(AdOpenKey);
        JourneyAnalytics.SaveThisFrame();
        return kind;
    }

    public static void BannerVisible(bool visible)
    {
        Set("banner_ad_visible", visible);
        if (Current is not { } now || now.banner == visible)
            return;
        now.banner = visible;
        Tell(visible ? "ad_started" : "ad_finished", "type", "banner");
    }

    /// <summary>The last run ended in the middle of an advert, if it did.</summary>
    public static void ReportAdInterruptedByAppClose()
    {
        if (TakeOpenAd() is { } kind)
            NothingEarned(kind, "app_closed", null);
    }

    public static void AdBlocked(string type, string? placement) => NothingEarned(type, "ad_blocked", placement);

    public static void Ad(AdAction action, AdType type, string? placement)
    {
        if (action == AdAction.FailedShow)
            NothingEarned(type == AdType.RewardedVideo ? "rewarded" : "interstitial", "ad_failed_to_display", placement);
    }

    static void NothingEarned(string type, string reason, string? placement) => Outcome("ad_revenue", converted: false,
        "type", type, "network", JourneyAnalytics.AdNetwork, "amount", 0, "currency", "USD", "reason", reason, "placement", placement);

    public static void AdRevenue(string? format, string? network, double revenue, string? placement)
    {
        var type = format switch { "INTER" => "interstitial", "APPOPEN" => "app_start", _ => format?.ToLowerInvariant() ?? "unknown" };
        Outcome("ad_revenue", converted: revenue > 0, "type", type, "network", network ?? "unknown",
            "amount", revenue, "currency", "USD", "reason", "ad_displayed", "placement", placement);
    }

    // videos that pay

    public static void RewardedOfferShown(string placement, bool popup)
    {
        if (Current?.offers is not { } offers)
            return;
        if (offers.ContainsKey(placement))
            Tell("rewarded_offer_hidden", "trigger", placement, "reason", "view_changed");
        offers[placement] = (popup, false);
        Tell("rewarded_offer_shown", "type", RewardType(placement), "amount", 1, "trigger", placement);
        if (popup)
            Popup("shown", "rewarded_ad", placement);
    }

    public static void RewardedOfferAccepted(string placement)
    {
        if (Current?.offers is not { } offers || !offers.TryGetValue(placement, out var offer))
            return;
        offers[placement] = offer with { Accepted = true };
        if (offer.Popup)
            Popup("accepted", "rewarded_ad", placement);
    }

    /// <param name="reason">"user_closed", "expired" or "reward_collected"; the last by itself when the video was watched.</param>
    public static void RewardedOfferHidden(string placement, string reason)
    {
        if (Current?.offers is not { } offers || !offers.Remove(placement, out var offer))
            return;
        reason = offer.Accepted ? Collected : reason;
        Tell("rewarded_offer_hidden", "trigger", placement, "reason", reason);
        if (offer.Popup)
            Popup("closed", "rewarded_ad", placement);
        if (reason != Collected)
            NothingEarned("rewarded", "rewarded_declined", placement);
    }

    static string RewardType(string placement)
    {
        bool Has(string word) => placement.Contains(word, StringComparison.OrdinalIgnoreCase);
        return Has("energy") ? "energy"
            : Has("chip") ? "chips"
            : Has("delivery") ? "delivery_speed"
            : Has("x2") || Has("star") ? "double_reward"
            : "coins";
    }

    // the store

    public static void PurchaseViewOpened(string product, decimal price, string currency)
    {
        Current?.purchaseViews.Add(product);
        PurchaseView("opened", product, price, currency);
    }

    public static void PurchaseFinished(string product, bool converted, decimal price, string reason, string currency)
    {
        if (Current?.purchaseViews.Remove(product) == true)
            PurchaseView("closed", product, price, currency);
        Outcome("in_app_purchase", converted, "price", (double)price, "currency", currency, "product", product, "reason", reason);
        if (converted && product == "no_ads")
            Set("no_ads", true);
    }

    public static string PurchaseReason(string failure) =>
        failure.Contains("cancel", StringComparison.OrdinalIgnoreCase) ? "user_cancelled" : "purchase_failed";

    static void PurchaseView(string what, string product, decimal price, string currency) => Tell("in_app_purchase_view_" + what,
        "type", product == "no_ads" ? product : "shop", "product", product, "amount", (double)price, "currency", currency);
}
