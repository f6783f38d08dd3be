using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;

namespace Tollaven.Engine;

/// <summary>
/// X11 tells of every mouse button twice: for the mouse itself, and for the pointer once the window manager has looked at it. After a very
/// quick click the second telling comes when the first is over, and would count anew. Both bear the same time of the X server.
/// </summary>
static unsafe class ClickEchoes
{
    const int GenericEvent = 35, ButtonPress = 4, ButtonRelease = 5;
    const int Buttons = 3; // higher numbers are the wheel

    // Where Xlib keeps them on 64 bits: in an XGenericEventCookie, and in the XIDeviceEvent that it points to.
    const int KindAt = 36, DataAt = 48, TimeAt = 40, ButtonAt = 56;

    static readonly uint?[,] lastTimes = new uint?[2, Buttons];

    public static void Silence()
    {
        if (Environment.Is64BitProcess && SDL3.SDL_GetCurrentVideoDriver() == "x11")
            SDL_SetX11EventHook(&IsNews, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool IsNews(nint _, byte* cookie)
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
