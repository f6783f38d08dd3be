namespace Tollaven;

// Adverts, what is offered for watching them, and the store.
public static partial class VeltrixTracking
{
    // The kind of the full-screen advert that is showing. It is saved, so that the next run can tell if the game was closed during one.
    const string AdOpenKey = "Veltrix.FullscreenAdOpen";
    const string Collected = "reward_collected";

    // The type of a placement's reward. The first of these words that is part of the placement's name decides.
    static readonly (string Word, string Type)[] rewards =
    [
        ("energy", "energy"),
        ("chip", "chips"),
        ("delivery", "delivery_speed"),
        ("x2", "double_reward"),
        ("star", "double_reward"),
        ("", "coins"),
    ];

    /// <param name="kind">"interstitial" or "rewarded".</param>
    public static void AdShowRequested(string kind)
    {
        if (!Active)
            return;
        FinishAd();
        Tell("ad_started", "type", kind, "ads_in_set", 1, "ad_number", 1);
        Game.Store.Set(AdOpenKey, kind);
        JourneyAnalytics.SaveThisFrame();
        PlayerView.Cover(kind == "rewarded" ? "rewarded_ad" : "interstitial_ad");
    }

    public static void AdFinished()
    {
        PlayerView.Cover(null);
        FinishAd();
    }

    static void FinishAd()
    {
        if (TakeOpenAd() is { } kind)
            Tell("ad_finished", "type", kind);
    }

    /// <summary>Reports the advert during which the last run ended, if there was one.</summary>
    public static void ReportAdInterruptedByAppClose()
    {
        if (TakeOpenAd() is { } kind)
            NothingEarned(kind, "app_closed", null);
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

    /// <summary>May be called in every frame: only changes are reported.</summary>
    public static void BannerVisible(bool visible)
    {
        Set("banner_ad_visible", visible);
        if (!visible)
            Close("ad", "banner", "finished");
        else if (!IsOpen("ad", "banner"))
            Open("ad", "banner", "started", "type", "banner");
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

    /// <param name="popup">The offer has its own window, which opened automatically.</param>
    public static void RewardedOfferShown(string placement, bool popup)
    {
        if (Current.offers.ContainsKey(placement))
            Tell("rewarded_offer_hidden", "trigger", placement, "reason", "view_changed");
        Current.offers[placement] = false;
        var type = Array.Find(rewards, reward => placement.Contains(reward.Word, StringComparison.OrdinalIgnoreCase)).Type;
        Tell("rewarded_offer_shown", "type", type, "amount", 1, "trigger", placement);
        if (popup)
            Open("popup", placement, "shown", "type", "rewarded_ad", "trigger", placement);
    }

    public static void RewardedOfferAccepted(string placement)
    {
        if (Current.offers.ContainsKey(placement))
            Current.offers[placement] = true;
        Follow("popup", placement, "accepted");
    }

    /// <param name="reason">"user_closed", "expired" or "reward_collected". An accepted offer always counts as collected.</param>
    public static void RewardedOfferHidden(string placement, string reason)
    {
        if (!Current.offers.Remove(placement, out var accepted))
            return;
        reason = accepted ? Collected : reason;
        Tell("rewarded_offer_hidden", "trigger", placement, "reason", reason);
        Close("popup", placement, "closed");
        if (reason != Collected)
            NothingEarned("rewarded", "rewarded_declined", placement);
    }

    public static void PurchaseViewOpened(string product, decimal price, string currency) => Open("in_app_purchase_view", product, "opened",
        "type", product == "no_ads" ? product : "shop", "product", product, "amount", (double)price, "currency", currency);

    public static void PurchaseFinished(string product, bool converted, decimal price, string reason, string currency)
    {
        Close("in_app_purchase_view", product, "closed");
        Outcome("in_app_purchase", converted, "price", (double)price, "currency", currency, "product", product, "reason", reason);
        if (converted && product == "no_ads")
            Set("no_ads", true);
    }

    public static string PurchaseReason(string failure) =>
        failure.Contains("cancel", StringComparison.OrdinalIgnoreCase) ? "user_cancelled" : "purchase_failed";
}
