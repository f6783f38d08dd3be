using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;

namespace Tollaven.Engine;

/// <summary>
/// Filters out mouse events that X11 reports twice: first for the mouse itself, then for the pointer, after the window manager has
/// handled them. After a very quick click, the second report arrives when the click is already over, and would count as another
/// click. Both reports have the same time stamp of the X server.
/// </summary>
static unsafe class ClickEchoes
{
    const int GenericEvent = 35, ButtonPress = 4, ButtonRelease = 5;
    const int Buttons = 3; // X11 reports the wheel as buttons with higher numbers

    // Byte offsets on 64-bit systems: kind and data in an XGenericEventCookie, the others in the XIDeviceEvent that it points to.
    const int KindAt = 36, DataAt = 48, TimeAt = 40, ButtonAt = 56;

    static readonly uint?[,] lastTimes = new uint?[2, Buttons];

    public static void Install()
    {
        if (Environment.Is64BitProcess && SDL3.SDL_GetCurrentVideoDriver() == "x11")
            SDL_SetX11EventHook(&IsFirstReport, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool IsFirstReport(nint _, byte* cookie)
    {
        var kind = *(int*)(cookie + KindAt);
        var data = *(byte**)(cookie + DataAt);
        if (*(int*)cookie != GenericEvent || kind is not (ButtonPress or ButtonRelease) || data == null)
            return true;
        var (time, button) = (*(uint*)(data + TimeAt), *(int*)(data + ButtonAt));
        if (button is < 1 or > Buttons)
            return true;
        ref var last = ref lastTimes[kind - ButtonPress, button - 1];
        if (last is { } before && (int)(time - before) <= 0)
            return false;
        last = time;
        return true;
    }

    [DllImport("SDL3")]
    static extern void SDL_SetX11EventHook(delegate* unmanaged[Cdecl]<nint, byte*, SDLBool> hook, nint userdata);
}
