using static Tollaven.EventIds;

namespace Tollaven;

/// <summary>Measures how long a due interstitial has been delayed, and for which reasons.</summary>
sealed class InterstitialWait
{
    const string Quiet = "quiet";
    const double WaitNoneSeconds = 4; // shorter waits don't count as delays, because finding a quiet moment always takes almost this long

    readonly Dictionary<string, float> reasons = [];
    float total;
    bool waiting;

    public (string Reason, float Seconds) SoFar => waiting ? (Reason, total) : ("", 0);

    /// <summary>The reason for the longest part of the delay.</summary>
    string Reason => reasons.Where(each => each.Key != Quiet && each.Value > 0)
        .OrderByDescending(each => each.Value).Select(each => each.Key).FirstOrDefault(Quiet);

    public void Pace(bool due, bool showing, string? reason)
    {
        if (showing)
            return;
        if (waiting && !due)
            SendMissed(Reason, total);
        if (due && !waiting)
        {
            total = 0;
            reasons.Clear();
        }
        waiting = due;
        if (!due)
            return;
        var passed = Math.Min(Game.App.Real.Delta, 1);
        reason = string.IsNullOrEmpty(reason) ? Quiet : reason;
        total += passed;
        reasons[reason] = reasons.GetValueOrDefault(reason) + passed;
    }

    public void Shown(int seq)
    {
        if (!waiting)
            return;
        waiting = false;
        var reason = total < WaitNoneSeconds ? "none" : Reason;
        JourneyAnalytics.Report($"Inter:Wait:{reason}", total, "inter_wait", "reason", reason, "wait_s", Whole(total), "seq", seq);
    }

    public static void SendMissed(string reason, float seconds)
    {
        if (reason != "" && seconds >= 1)
            JourneyAnalytics.Report($"Inter:Missed:{reason}", seconds, "inter_missed", "reason", reason, "wait_s", Whole(seconds));
    }
}
