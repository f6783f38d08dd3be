using static Tollaven.EventIds;

namespace Tollaven;

/// <summary>Analytics services use the same numbers, so don't change them.</summary>
public enum AdAction { Clicked = 1, Show = 2, FailedShow = 3, RewardReceived = 4 }
public enum AdType { RewardedVideo = 2, Interstitial = 4 }
public enum AdError { None = 0, Unknown = 1, NoFill = 3 }

// Reports about adverts, from the offer to the end.
public static partial class JourneyAnalytics
{
    public const string InterCountKey = "Ads.InterstitialCount", RvCountKey = "Ads.RewardedCount";

    /// <summary>The name of the advert service.</summary>
    internal static string AdNetwork => Services.Ads.Mediator.Name;
    static AdFunnel Ads => watch.Ads;

    public static void Ad(AdAction action, AdType type, string? placement, AdError error = AdError.None)
    {
        VeltrixTracking.Ad(action, type, placement);
        var data = VeltrixTracking.Data("action", $"{action}", "type", $"{type}", "network", AdNetwork, "placement", Id(placement),
            "error", action == AdAction.FailedShow && error != AdError.None ? $"{error}" : null);
        TrySend(Services.Events, events => events.Send("Ad", data));
    }

    /// <summary>Reports the revenue of an advert, converted to the revenue of a thousand views.</summary>
    public static void AdRevenue(string? format, double revenue)
    {
        if (revenue <= 0 || !double.IsFinite(revenue))
            return;
        if (format == "INTER")
            Send($"InterRev:{SeqId(Game.Store.Get(InterCountKey, 0))}", revenue * 1000);
        else if (format == "REWARDED")
            Send($"RvRev:{SeqId(Game.Store.Get(RvCountKey, 0))}", revenue * 1000);
    }

    // forced adverts

    /// <summary>Measures how long a due interstitial is delayed. Call this in every frame.</summary>
    /// <param name="reason">Why the interstitial can't be shown now.</param>
    public static void InterstitialPacing(bool due, bool showing, string? reason) => Ads.Waiting.Pace(due, showing, reason);
    /// <summary>Reports an interstitial. Call this after it was added to <see cref="InterCountKey"/>.</summary>
    public static void InterstitialShown(string? placement) => Ads.InterstitialShown(placement ?? "");
    public static void InterstitialClosed() => Ads.InterstitialClosed();
    public static void InterstitialLoadFailed(string? code) => Ads.InterstitialLoadFailed(Id(code));

    public static void InterstitialBlockedByNoAds(string? placement) =>
        Report("Inter:Due:no_ads", 1, "inter_no_ads", "placement", placement ?? "");

    // rewarded adverts

    /// <summary>
    /// Reports that the player was offered a reward for an advert. When the offer disappears, call
    /// <see cref="VeltrixTracking.RewardedOfferHidden"/>.
    /// </summary>
    /// <param name="popup">The offer has its own window, which opened automatically.</param>
    public static void RewardedOffer(string placement, bool popup = false)
    {
        Send($"RvOffer:Shown:{Id(placement)}");
        VeltrixTracking.RewardedOfferShown(placement, popup);
    }

    public static void RewardedCompleted(string placement)
    {
        Send($"RvOffer:Completed:{Id(placement)}");
        VeltrixTracking.RewardedOfferAccepted(placement);
    }

    public static void RewardedAccepted(string placement)
    {
        var seq = Game.Store.Get(RvCountKey, 0) + 1;
        Report($"Rv:Accept:{Id(placement)}:{SeqId(seq)}", 1, "rv_accept", "placement", placement, "seq", seq, "stage", Stage);
    }

    public static void RewardedShown(string placement) => Ads.RewardedShown(placement);
    public static void RewardedGranted(string placement) => Ads.RewardedGranted(placement);
    public static void RewardedClosed() => Ads.RewardedClosed();
}
