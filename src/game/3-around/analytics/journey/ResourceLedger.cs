/*
 * Totals build up in memory through JourneyAnalytics.Flow and WorkerJob, until JourneyWatch or the
 * end of an early day flushes them as one event each.
 */
using static Tollaven.EventIds;

namespace Tollaven;

/// <summary>Sums up what happens too often for separate reports: money, energy and chips by source, and the staff's jobs.</summary>
sealed class ResourceLedger
{
    readonly Dictionary<(bool Gain, string Currency, string Source), double> sums = [];
    readonly Dictionary<string, int> workerJobs = [];

    public void Add(string currency, float amount, string source)
    {
        // The sign is part of the key, so +50 and -20 from one source stay 50 gained and 20 spent,
        // not 30.
        var key = (amount > 0, currency, source);
        sums[key] = sums.GetValueOrDefault(key) + Math.Abs(amount);
    }

    public void CountJob(string worker)
    {
        if (worker != "")
            workerJobs[worker] = workerJobs.GetValueOrDefault(worker) + 1;
    }

    public void Flush()
    {
        // Send would lose the events now, so the totals wait for a later flush.
        if (!JourneyAnalytics.IsReady)
            return;
        foreach (var (worker, jobs) in workerJobs)
            JourneyAnalytics.Send($"Worker:Jobs:{Id(worker)}", jobs);
        foreach (var ((gain, currency, source), sum) in sums)
            JourneyAnalytics.Send($"{(gain ? "Source" : "Sink")}:{currency}:{ItemType(source, gain)}:{Id(source)}", sum);
        // Without clearing, the next flush would count the same amounts again.
        workerJobs.Clear();
        sums.Clear();
    }
}
