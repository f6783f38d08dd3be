/*
 * Turns game milestones, checkouts and advert revenue into events for the social network's
 * service. Milestones go through Once, which checks and sets a flag in the store, while checkouts
 * and revenue go straight to Log and may repeat. Log sends only if AppEventsManager.CanLog holds
 * at that moment, and events that are held back aren't queued.
 */
using System.Globalization;

namespace Tollaven;

/// <summary>Reports to the social network, if consent allows it. Each milestone is only reported once per saved game.</summary>
public static class AppEventsLog
{
    /// <summary>
    /// Followed by the milestone, as in "AppEvents.Once.level_5". Changing these keys would make
    /// saved games report their milestones again.
    /// </summary>
    const string OnceKey = "AppEvents.Once.";

    public static void TutorialCompleted() => Once("tutorial", "CompletedTutorial");
    public static void AchievementUnlocked(string id) => Once("achievement_" + id, "UnlockedAchievement", "description", id);

    public static void LevelAchieved(int level) =>
        Once($"level_{level}", "AchievedLevel", "level", level.ToString(CultureInfo.InvariantCulture));

    public static void CheckoutStarted(string productId, decimal price, string currency)
    {
        if (productId != "")
        {
            // A price of zero or less is passed as null, and an empty currency becomes USD.
            Log("InitiatedCheckout",
                "value", price > 0 ? price : null, "content_id", productId, "currency", currency == "" ? "USD" : currency, "num_items", 1);
        }
    }

    public static void AdRevenue(string format, double revenue)
    {
        var type = format switch { "INTER" => "interstitial", "REWARDED" => "rewarded_video", "APPOPEN" => "app_open", _ => null };
        // Unknown formats are dropped, as are zero, negative, NaN and infinite amounts.
        if (type != null && revenue > 0 && double.IsFinite(revenue))
            Log("AdImpression", "value", revenue, "ad_type", type, "currency", "USD");
    }

    // A milestone that couldn't be reported is not marked as done. It is reported when the player reaches it again.
    static void Once(string milestone, string name, params ReadOnlySpan<object?> pairs)
    {
        if (Game.Store.Get(OnceKey + milestone, false) || !Log(name, pairs))
            return;
        Game.Store.Set(OnceKey + milestone, true);
        StationPreferenceBatch.SaveSoon();
    }

    static bool Log(string name, params ReadOnlySpan<object?> pairs)
    {
        // The pairs are converted before Send is defined, because a local function can't capture a
        // span.
        var (data, canLog) = (VeltrixTracking.Data(pairs), false);
        // Without an exception, canLog is the result: false means that nothing was sent, so Once
        // leaves the milestone open.
        if (Services.Try(Send, out var problem))
            return canLog;
        Game.Log.Warning($"[AppEvents] {name} not logged: {problem.Message}");
        return false;

        void Send()
        {
            canLog = AppEventsManager.CanLog;
            if (canLog)
                Services.AppEvents.Log(name, data);
        }
    }
}
