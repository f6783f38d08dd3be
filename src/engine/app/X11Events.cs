using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;

namespace Tollaven.Engine;

/// <summary>Filters out X11 events that SDL would handle wrongly.</summary>
static unsafe class X11Events
{
    const int GenericEvent = 35, ButtonPress = 4, ButtonRelease = 5;
    const int Buttons = 3; // X11 reports the wheel as buttons with higher numbers

    // Byte offsets on 64-bit systems: kind and data in an XGenericEventCookie, the others in the XIDeviceEvent that it points to.
    const int KindAt = 36, DataAt = 48, TimeAt = 40, ButtonAt = 56;

    static readonly uint?[,] lastTimes = new uint?[2, Buttons];

    /// <summary>
    /// Must be true while the window closes. For some events, SDL asks X11 for the place of the frame that the window manager has put
    /// around the window. If the frame is already gone, X11 reports an error, which ends the program with code 1.
    /// </summary>
    public static bool AreIgnored { get; set; }

    public static void Install()
    {
        if (Environment.Is64BitProcess && SDL3.SDL_GetCurrentVideoDriver() == "x11")
            SDL_SetX11EventHook(&IsWanted, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool IsWanted(nint _, byte* cookie) => !AreIgnored && IsFirstReport(cookie);

    /// <summary>
    /// X11 reports mouse events twice: first for the mouse itself, then for the pointer, after the window manager has handled them. After
    /// a very quick click, the second report arrives when the click is already over, and would count as another click. Both reports have
    /// the same time stamp of the X server.
    /// </summary>
    static bool IsFirstReport(byte* cookie)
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
