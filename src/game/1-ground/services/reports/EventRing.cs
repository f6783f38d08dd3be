using Tollaven.Engine;

namespace Tollaven;

/// <summary>Keeps the last reports for the debug panel. Nothing leaves the player's machine.</summary>
public sealed class EventRing
{
    const int Room = 200;

    readonly Queue<Report> kept = new(Room);

    public Signal<Report> Written { get; } = new();

    /// <summary>The last reports, the newest at the end.</summary>
    public IReadOnlyCollection<Report> Last => kept;
    public IEnumerable<string> Lines => kept.Select(report => report.ToString());
    /// <summary>How many reports there were in this run.</summary>
    public int Count { get; private set; }

    public void Write(Report report)
    {
        if (kept.Count == Room)
            kept.Dequeue();
        kept.Enqueue(report);
        Count++;
        Written.Raise(report);
    }
}
