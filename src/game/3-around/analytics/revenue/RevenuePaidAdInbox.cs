using System.Globalization;

namespace Tollaven;

/// <summary>What a mediator tells of an advert that has paid, in dollars.</summary>
public sealed record PaidAdInfo(string? Network, double Revenue, string? Placement = null, string? Creative = null);

/// <summary>Takes the reports of paid adverts on any thread, and keeps them in a file until the journal has them.</summary>
public sealed class RevenuePaidAdInbox(string path)
{
    public const string FileName = "Revenue.PaidAds.v1";

    /// <summary>A line of the file, in this order. Format: "BANNER", "INTER", "REWARDED", "APPOPEN" or "MREC".</summary>
    public sealed record Ad(
        string Id, string Format, string Unit, double Revenue, string Network, string Placement, string Creative, string Timestamp);

    readonly Lock gate = new();
    readonly List<Ad> arrived = [], leftover = Read(path);
    volatile bool waiting;

    /// <summary>Reports wait to be taken. Cheap enough to ask in every frame.</summary>
    public bool Waiting => waiting;

    /// <summary>An earlier run ended before it had taken them all.</summary>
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

    /// <summary>Takes the reports, which stay in the file until Saved.</summary>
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

    /// <summary>Drops what an earlier run had put into the journal just before it ended. True when there was any.</summary>
    public bool Forget(Predicate<Ad> isJournaled)
    {
        lock (gate)
            return leftover.RemoveAll(isJournaled) > 0;
    }

    /// <summary>What was taken is safe elsewhere now.</summary>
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
            // The file is only for a crash: the reports in memory are still handed over.
        }
    }
}
