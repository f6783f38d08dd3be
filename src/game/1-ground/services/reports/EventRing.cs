using Tollaven.Engine;

namespace Tollaven;

/// <summary>Keeps the latest reports for the debug panel. Nothing leaves the player's machine.</summary>
public sealed class EventRing
{
    const int Capacity = 200;

    readonly Queue<Report> kept = new(Capacity);

    public Signal<Report> Written { get; } = new();

    /// <summary>The latest reports, oldest first.</summary>
    public IReadOnlyCollection<Report> Last => kept;
    public IEnumerable<string> Lines => kept.Select(report => report.ToString());
    /// <summary>Number of all reports in this run.</summary>
    public int Count { get; private set; }

    public void Write(Report report)
    {
        if (kept.Count == Capacity)
            kept.Dequeue();
        kept.Enqueue(report);
        Count++;
        Written.Raise(report);
    }
}
