using System.Diagnostics;

namespace Tollaven.Engine;

/// <summary>How long each part of the last frame took, in milliseconds.</summary>
public sealed class FrameTimes
{
    long mark, allocated;

    public double Physics { get; internal set; }
    public double Update { get; internal set; }
    public double Layout { get; internal set; }
    public double Drawing { get; internal set; }
    /// <summary>The part of Drawing that was spent waiting for the screen.</summary>
    public double Showing { get; internal set; }
    public double Whole => Physics + Update + Layout + Drawing;
    /// <summary>Managed memory that the frame allocated.</summary>
    public long Bytes { get; private set; }

    internal void Begin() => (mark, allocated) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
    internal void End() => Bytes = GC.GetAllocatedBytesForCurrentThread() - allocated;

    /// <summary>Milliseconds since the last call.</summary>
    internal double Lap()
    {
        var now = Stopwatch.GetTimestamp();
        var passed = Stopwatch.GetElapsedTime(mark, now).TotalMilliseconds;
        mark = now;
        return passed;
    }
}
