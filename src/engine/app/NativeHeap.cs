using System.Runtime.InteropServices;

namespace Tollaven.Engine;

/// <summary>
/// Software rendering gives its memory back after every frame and asks for it again. Keeping it saves a third of the time, so it goes
/// back to the system only now and then; large pieces, such as pictures, go at once.
/// </summary>
static class NativeHeap
{
    const int TrimThreshold = -1, MapThreshold = -3; // as the C library numbers its settings
    const int LargePiece = 2 << 20;
    static readonly TimeSpan Interval = TimeSpan.FromSeconds(5);

    /// <summary>Until the answer is disposed. Null on systems that need no such care.</summary>
    public static IDisposable? Tend()
    {
        if (!OperatingSystem.IsLinux())
            return null;
        mallopt(TrimThreshold, int.MaxValue);
        mallopt(MapThreshold, LargePiece);
        return new Timer(_ => malloc_trim(0), null, Interval, Interval);
    }

    [DllImport("libc")]
    static extern int mallopt(int setting, int value);

    [DllImport("libc")]
    static extern int malloc_trim(nuint kept);
}
