using System.Globalization;

namespace Tollaven;

/// <summary>What the advert service reports about a paid advert. The revenue is in dollars.</summary>
public sealed record PaidAdInfo(string? Network, double Revenue, string? Placement = null, string? Creative = null);

/// <summary>Receives reports of paid adverts on any thread, and keeps them in a file until they are in the journal.</summary>
public sealed class RevenuePaidAdInbox(string path)
{
    public const string FileName = "Revenue.PaidAds.v1";

    /// <summary>A paid advert. It is one line of the file, with the fields in this order.</summary>
    /// <param name="Format">"BANNER", "INTER", "REWARDED", "APPOPEN" or "MREC".</param>
    public sealed record Ad(
        string Id, string Format, string Unit, double Revenue, string Network, string Placement, string Creative, string Timestamp);

    readonly Lock gate = new();
    readonly List<Ad> arrived = [], leftover = Read(path);
    volatile bool waiting;

    /// <summary>True if there are new reports to take. This is cheap enough to check in every frame.</summary>
    public bool Waiting => waiting;

    /// <summary>True if the file contains reports that an earlier run didn't process.</summary>
    public bool HasLeftover
    {
        get
        {
            lock (gate)
                return leftover.Count > 0;
        }
    }

    public static Ad From(string format, string unit, PaidAdInfo info) => new(Guid.NewGuid().ToString("N"), format, unit,
        info.Revenue, info.Network ?? "", info.Placement ?? "", info.Creative ?? "", RevenuePolicy.Timestamp());

    public void Add(Ad report)
    {
        lock (gate)
        {
            arrived.Add(report);
            waiting = true;
            TryFile(() => File.AppendAllText(path, Encode(report)));
        }
    }

    /// <summary>Takes the reports out of the inbox. They stay in the file until <see cref="Saved"/> is called.</summary>
    /// <param name="withLeftover">Also take the reports of an earlier run.</param>
    public List<Ad> Take(bool withLeftover)
    {
        lock (gate)
        {
            List<Ad> taken = withLeftover ? [.. leftover, .. arrived] : [.. arrived];
            if (withLeftover)
                leftover.Clear();
            arrived.Clear();
            waiting = false;
            return taken;
        }
    }

    /// <summary>Drops reports of an earlier run that are already in the journal. Returns true if there were any.</summary>
    public bool Forget(Predicate<Ad> isJournaled)
    {
        lock (gate)
            return leftover.RemoveAll(isJournaled) > 0;
    }

    /// <summary>Removes all taken reports from the file. Call this once they are saved elsewhere.</summary>
    public void Saved()
    {
        lock (gate)
        {
            if (leftover.Count + arrived.Count == 0)
                TryFile(() => File.Delete(path));
            else
                TryFile(() => File.WriteAllText(path, string.Concat(leftover.Concat(arrived).Select(Encode))));
        }
    }

    public static List<Ad> Read(string path)
    {
        var reports = new List<Ad>();
        if (File.Exists(path))
            TryFile(() => reports.AddRange(File.ReadLines(path).Select(Decode).OfType<Ad>()));
        return reports;
    }

    static Ad? Decode(string line) =>
        line.Split('\t') is [not "" and var id, var format, var unit, var sum, var network, var placement, var creative, var timestamp] &&
        double.TryParse(sum, NumberStyles.Float, CultureInfo.InvariantCulture, out var revenue)
            ? new(id, format, unit, revenue, network, placement, creative, timestamp)
            : null;

    static string Encode(Ad ad)
    {
        var revenue = ad.Revenue.ToString("R", CultureInfo.InvariantCulture);
        string[] fields = [ad.Id, ad.Format, ad.Unit, revenue, ad.Network, ad.Placement, ad.Creative, ad.Timestamp];
        return string.Join('\t', fields.Select(Clean)) + "\n";
    }

    static string Clean(string text) => text.Replace('\t', ' ').Replace('\n', ' ').Replace('\r', ' ');

    static void TryFile(Action job)
    {
        try
        {
            job();
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            // The file is only needed after a crash. The reports are still in memory.
        }
    }
}
