using System.Runtime.InteropServices;

namespace Tollaven.Engine;

/// <summary>
/// Software rendering gives its memory back after every frame and asks for it again. Keeping it saves a third of the time, so it goes
/// back to the system only when asked; large pieces, such as pictures, go at once.
/// </summary>
static class NativeHeap
{
    const int TrimThreshold = -1, MapThreshold = -3; // as the C library numbers its settings
    const int LargePiece = 512 << 10;

    public static void Hoard()
    {
        if (!OperatingSystem.IsLinux())
            return;
        mallopt(TrimThreshold, int.MaxValue);
        mallopt(MapThreshold, LargePiece);
    }

    public static void GiveBack()
    {
        if (OperatingSystem.IsLinux())
            malloc_trim(0);
    }

    [DllImport("libc")]
    static extern int mallopt(int setting, int value);

    [DllImport("libc")]
    static extern int malloc_trim(nuint kept);
}
