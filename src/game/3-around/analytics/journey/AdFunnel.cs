/*
 * Follows adverts through their callbacks and turns them into numbered events and session totals.
 * The Shown methods open a TrackedAd, the Closed methods end it through Close, and Update watches
 * for rewarded adverts whose reward doesn't come. Left saves the session so that the next Launched
 * can load and report it, while Returned starts a new session after a long enough absence. The
 * current advert and the Session object are shared by all these steps, so Launched has to run
 * before the first advert is shown.
 */
using Tollaven.Engine;
using static Tollaven.EventIds;
using static Tollaven.JourneyAnalytics;

namespace Tollaven;

/// <summary>Reports each advert from its start to its end, and a summary of the adverts in each session.</summary>
sealed class AdFunnel
{
    const string FirstSessionKey = "An.FirstSessionAds";
    const double SessionGapSeconds = 300;
    const double LateReward = 2; // seconds; the advert service may report the reward only after the advert was closed
    const double RepeatFailureAfter = 600; // seconds before the same failure is reported again

    /// <summary>
    /// The playtime at which each failure code was last reported. It is kept in memory only, so a
    /// new run reports each code afresh.
    /// </summary>
    readonly Dictionary<string, double> loadFailSent = [];
    TrackedAd? ad;
    /// <summary>The last rewarded advert, until its reward has come or it counts as abandoned.</summary>
    (TrackedAd Ad, string Placement)? unpaid;

    public SessionSummary Session { get; private set; } = new();
    public InterstitialWait Waiting { get; } = new();
    /// <summary>
    /// "first" during a new player's first session. After that, a bucket for the number of interstitials in that session, such as "fs2_3".
    /// "na" for players whose first session is unknown.
    /// </summary>
    public string FirstSessionDimension { get; private set; } = "na";

    static Store Store => Game.Store;
    /// <summary>
    /// Seconds of play since the last advert closed: 50 if Play is 200 and LastAd is 150. A
    /// negative LastAd counts as 0, which gives the whole play time of the session.
    /// </summary>
    double SinceLastAd => Session.Play - Math.Max(Session.LastAd, 0);

    public void Launched()
    {
        TrackedAd.ReportLost();
        if (SessionSummary.Load() is { } last)
            WhenReady(() => SumUp(last));
        var isFresh = Playtime < 1 && !Store.Has("Day") && !Store.Has(FirstSessionKey);
        // An older player without a saved bucket gets "na". If the session loaded above was their
        // first, SumUp replaces this with the real bucket once analytics is ready.
        if (!isFresh && !Store.Has(FirstSessionKey))
            Store.Set(FirstSessionKey, "na");
        // The default "first" is only reached by a fresh player, since everyone else has a saved
        // value by now.
        FirstSessionDimension = Store.Get(FirstSessionKey, "first");
        Session = SessionSummary.Begin(isFresh);
    }

    public void Update()
    {
        if (unpaid is var (video, placement) && video.SinceClose >= LateReward)
        {
            // Cleared before reporting, so one advert is reported as abandoned only once. A reward
            // that arrives earlier clears it in RewardedGranted.
            unpaid = null;
            Report($"Rv:Abandon:{Id(placement)}:{SeqId(video.Seq)}", video.Length,
                "rv_abandon", "placement", placement, "seq", video.Seq, "len_s", Whole(video.Length));
        }
        ad?.Update();
    }

    public void Left()
    {
        ad?.Left();
        (Session.WaitReason, Session.WaitSeconds) = Waiting.SoFar;
        Session.Save();
    }

    public void Returned(double gap)
    {
        ad?.Returned();
        // An absence of 299 seconds continues the session, and one of 300 ends it.
        if (gap < SessionGapSeconds)
            return;
        SumUp(Session);
        Session = SessionSummary.Begin(first: false);
    }

    void SumUp(SessionSummary session)
    {
        if (!IsReady)
            return;
        session.Send();
        if (!session.First)
            return;
        // Three interstitials give "fs2_3", four or more "fs4p". Later sessions return above, so
        // the bucket keeps describing the first one.
        FirstSessionDimension = session.Inter switch { 0 => "fs0", 1 => "fs1", < 4 => "fs2_3", _ => "fs4p" };
        Store.Set(FirstSessionKey, FirstSessionDimension);
        SaveThisFrame();
    }

    TrackedAd Open(string kind, int seq)
    {
        // The previous advert is settled before the field is overwritten, as it can't be reached
        // from there afterwards.
        ad?.Settle();
        return ad = new(kind, seq);
    }

    TrackedAd? Close(string kind)
    {
        // A close without an open advert of the same kind returns null and leaves the session
        // unchanged.
        if (ad is not { IsOpen: true } || ad.Kind != kind)
            return null;
        ad.Close();
        (Session.LastAd, Session.LastKind) = (Session.Play, kind);
        return ad;
    }

    public void InterstitialShown(string placement)
    {
        // The count is used as stored. Unlike RewardedShown, this method doesn't raise it.
        var seq = Store.Get(InterCountKey, 0);
        Waiting.Shown(seq);
        Open(TrackedAd.Interstitial, seq);
        Session.Inter++;
        Report($"Inter:Show:{SeqId(seq)}:{Stage}", SinceLastAd, "inter_show", "seq", seq, "stage", Stage, "gap_s", Whole(SinceLastAd),
            "placement", placement, "phase", Phase, "day", Steps.Day, "level", JourneyLabels.Level, "session_inter", Session.Inter);
    }

    public void InterstitialClosed()
    {
        if (Close(TrackedAd.Interstitial) is { Seq: var seq, Length: var length })
            Report($"Inter:Close:{SeqId(seq)}:{LengthBucket(length)}", length, "inter_close", "seq", seq, "len_s", Whole(length));
    }

    public void InterstitialLoadFailed(string code)
    {
        // Failures are held back per code. After a report at playtime 100, one at 699 is skipped
        // and one at 700 is reported. Skipped failures don't extend the wait.
        if (loadFailSent.TryGetValue(code, out var last) && Playtime - last < RepeatFailureAfter)
            return;
        loadFailSent[code] = Playtime;
        Report($"Inter:LoadFail:{code}", 1, "inter_load_fail", "code", code);
    }

    public void RewardedShown(string placement)
    {
        var seq = Store.Get(RvCountKey, 0) + 1;
        // Stored at once, so that RewardedGranted reads the same number: a stored 4 becomes 5
        // here, and the reward is reported as 5 too.
        Store.Set(RvCountKey, seq);
        unpaid = (Open(TrackedAd.Rewarded, seq), placement);
        Session.Rv++;
        Report($"Rv:Show:{Id(placement)}:{SeqId(seq)}", SinceLastAd, "rv_show", "placement", placement, "seq", seq, "stage", Stage,
            "gap_s", Whole(SinceLastAd), "phase", Phase, "day", Steps.Day, "level", JourneyLabels.Level);
    }

    public void RewardedGranted(string placement)
    {
        unpaid = null;
        var seq = Store.Get(RvCountKey, 0);
        Report($"Rv:Complete:{Id(placement)}:{SeqId(seq)}", 1, "rv_complete", "placement", placement, "seq", seq);
    }

    /// <summary>
    /// Sends no event of its own. The length of a rewarded advert is only reported here if Update
    /// finds it abandoned.
    /// </summary>
    public void RewardedClosed() => Close(TrackedAd.Rewarded);
}
