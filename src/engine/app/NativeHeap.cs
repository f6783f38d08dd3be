using System.Runtime.InteropServices;

namespace Tollaven.Engine;

/// <summary>
/// Keeps native memory in the process after it was freed. Without a graphics chip, the driver frees its memory after every frame and
/// allocates it again. Keeping it makes that a third faster. Only large blocks, such as pictures, return to the system at once.
/// </summary>
static class NativeHeap
{
    const int TrimThreshold = -1, MapThreshold = -3; // M_TRIM_THRESHOLD and M_MMAP_THRESHOLD in malloc.h
    const int LargeBlock = 512 << 10;

    public static void KeepFreedMemory()
    {
        if (!OperatingSystem.IsLinux())
            return;
        mallopt(TrimThreshold, int.MaxValue);
        mallopt(MapThreshold, LargeBlock);
    }

    /// <summary>Returns all unused memory to the system.</summary>
    public static void Trim()
    {
        if (OperatingSystem.IsLinux())
            malloc_trim(0);
    }

    [DllImport("libc")]
    static extern int mallopt(int setting, int value);

    [DllImport("libc")]
    static extern int malloc_trim(nuint kept);
}
