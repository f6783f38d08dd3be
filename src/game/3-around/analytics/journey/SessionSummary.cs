using Tollaven.Engine;
using static Tollaven.EventIds;

namespace Tollaven;

/// <summary>
/// The adverts of one session. It is saved whenever the player leaves, because only the length of their absence decides whether the
/// session was over.
/// </summary>
sealed class SessionSummary
{
    const string Prefix = "An.Ss.";

    public int Inter, Rv;
    public double Play;
    /// <summary>Seconds into the session when the last advert ended. Negative if there was none.</summary>
    public double LastAd = -1;
    public string LastKind = "", WaitReason = "";
    public float WaitSeconds;
    public bool First;

    static Store Store => Game.Store;

    public static SessionSummary Begin(bool first)
    {
        Store.Set(Prefix + "Open", false);
        return new() { First = first };
    }

    /// <summary>Loads the last run's summary, or returns null if there is none.</summary>
    public static SessionSummary? Load() => !Store.Get(Prefix + "Open", false) ? null : new()
    {
        Inter = Store.Get(Prefix + "Inter", 0),
        Rv = Store.Get(Prefix + "Rv", 0),
        Play = Store.Get(Prefix + "Play", 0f),
        LastAd = Store.Get(Prefix + "LastAd", -1f),
        LastKind = Store.Get(Prefix + "LastKind", ""),
        First = Store.Get(Prefix + "First", false),
        WaitReason = Store.Get(Prefix + "WaitReason", ""),
        WaitSeconds = Store.Get(Prefix + "WaitSeconds", 0f),
    };

    public void Save()
    {
        Store.Set(Prefix + "Open", true);
        Store.Set(Prefix + "Inter", Inter);
        Store.Set(Prefix + "Rv", Rv);
        Store.Set(Prefix + "Play", (float)Play);
        Store.Set(Prefix + "LastAd", (float)LastAd);
        Store.Set(Prefix + "LastKind", LastKind);
        Store.Set(Prefix + "First", First);
        Store.Set(Prefix + "WaitReason", WaitReason);
        Store.Set(Prefix + "WaitSeconds", WaitSeconds);
    }

    public void Send()
    {
        var afterAd = Math.Max(0, Play - LastAd);
        var kind = LastKind == "" ? TrackedAd.Interstitial : LastKind;
        JourneyAnalytics.Send($"Session:Ads:i{CountBucket(Inter)}:r{CountBucket(Rv)}", Play);
        if (LastAd >= 0)
            JourneyAnalytics.Send($"Session:EndAfterAd:{EndBucket(afterAd)}:{kind}", afterAd);
        InterstitialWait.SendMissed(WaitReason, WaitSeconds);
        JourneyAnalytics.CloudEvent("session_summary", "inter", Inter, "rv", Rv, "play_s", Whole(Play),
            "end_after_ad_s", LastAd < 0 ? -1 : Whole(afterAd), "last_ad", LastKind, "first_session", First ? 1 : 0);
    }
}
