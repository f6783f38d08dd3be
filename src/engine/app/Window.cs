using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Tollaven.Engine;

public sealed record WindowOptions(string Title)
{
    public int Width { get; init; } = 1280;
    public int Height { get; init; } = 720;
    /// <summary>The name of a picture in the assets.</summary>
    public string? Icon { get; init; }
    /// <summary>Opens the window in the size that it had last time.</summary>
    public bool Remembers { get; init; }
    /// <summary>The window is never shown. For pictures taken by tools and tests.</summary>
    public bool Hidden { get; init; }
    /// <summary>True if a script plays the game. The game then isn't paused when the window loses the focus.</summary>
    public bool Scripted { get; init; }
}

/// <summary>Thrown if the computer has no screen, or no graphics driver that can draw the game.</summary>
/// <param name="isForDriver">True if there is a screen, so that a newer graphics driver may help.</param>
public sealed class NoWindowException(string why, bool isForDriver) : Exception($"No window with OpenGL 3.3 could be opened: {why}")
{
    public bool IsForDriver => isForDriver;
}

/// <summary>The game's window, with its keyboard, mouse and touch input.</summary>
sealed unsafe class Window : IDisposable
{
    const int TitleBar = 40; // height in pixels at a display scale of 1; no system has a higher one
    const string WidthKey = "Window.Width", HeightKey = "Window.Height", MaximisedKey = "Window.Maximised";

    readonly Store? memory;
    readonly string[] keys = new string[(int)SDL_Scancode.SDL_SCANCODE_COUNT];
    readonly Dictionary<string, string> printed = [];
    readonly List<SDL_FingerID> fingers = []; // by pointer id; 0 if the id is free
    readonly SDL_Window* window;
    readonly SDL_GLContextState* context;
    bool captured, typing, fullScreen, isInFront, isMouseLost;

    public Window(WindowOptions options, Store store)
    {
        memory = options.Remembers ? store : null;
        NativeHeap.KeepFreedMemory();
        // Without a screen, it must still be possible to take pictures.
        if (options.Hidden && OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DISPLAY") is null or "")
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8); // otherwise fingers are also reported as a mouse
        SDL_SetHint(SDL_HINT_MOUSE_RELATIVE_SYSTEM_SCALE, "1"u8); // the view turns at the speed that the player set for the cursor
        Check(SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO));
        X11Events.Install();
        Gamepads = new(alsoWithoutFocus: options.Hidden);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE
            | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        if (options.Hidden)
            flags |= SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        var (width, height) = (options.Width, options.Height);
        if (memory != null)
        {
            var display = SDL_GetPrimaryDisplay();
            SDL_Rect room;
            Check(SDL_GetDisplayUsableBounds(display, &room));
            var scale = SDL_GetDisplayContentScale(display);
            // The player may have had a larger screen the last time.
            width = Math.Min(memory.Get(WidthKey, (int)(width * scale)), room.w);
            height = Math.Min(memory.Get(HeightKey, (int)(height * scale)), room.h - (int)(TitleBar * scale));
            if (memory.Get(MaximisedKey, false))
                flags |= SDL_WindowFlags.SDL_WINDOW_MAXIMIZED;
        }
        window = SDL_CreateWindow(options.Title, width, height, flags);
        Check(window != null, isForDriver: true);
        SDL_SetWindowMinimumSize(window, 640, 360);
        context = SDL_GL_CreateContext(window);
        Check(context != null, isForDriver: true);
        SDL_GL_SetSwapInterval(options.Hidden ? 0 : 1);
        Measure();
        IsScripted = options.Hidden || options.Scripted;
    }

    static void Check(bool done, bool isForDriver = false)
    {
        if (!done)
            throw new NoWindowException(SDL_GetError() ?? "", isForDriver);
    }

    public static void Alert(string title, string text) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);

    public void ShowIcon(Picture icon)
    {
        fixed (byte* pixels = icon.Pixels)
        {
            var surface = SDL_CreateSurfaceFrom(
                icon.Width, icon.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, (nint)pixels, icon.Width * 4);
            SDL_SetWindowIcon(window, surface);
            SDL_DestroySurface(surface);
        }
    }

    public static string[] Languages
    {
        get
        {
            int count;
            var locales = SDL_GetPreferredLocales(&count);
            var languages = new string[locales == null ? 0 : count];
            for (var i = 0; i < languages.Length; i++)
                languages[i] = Marshal.PtrToStringUTF8((nint)locales[i]->language) ?? "";
            SDL_free(locales);
            return languages;
        }
    }

    public static int ScreenPixels
    {
        get
        {
            var mode = SDL_GetDesktopDisplayMode(SDL_GetPrimaryDisplay());
            return mode == null ? 0 : (int)(mode->w * mode->h * mode->pixel_density * mode->pixel_density);
        }
    }

    /// <inheritdoc cref="App.BatteryLevel"/>
    public static float? BatteryLevel
    {
        get
        {
            int percent;
            var state = SDL_GetPowerInfo(null, &percent);
            return state == SDL_PowerState.SDL_POWERSTATE_NO_BATTERY ? 1 : percent < 0 ? null : percent / 100f;
        }
    }

    public static bool IsBatteryLow
    {
        get
        {
            const int LowPercent = 20; // where systems begin to save power
            int percent;
            return SDL_GetPowerInfo(null, &percent) == SDL_PowerState.SDL_POWERSTATE_ON_BATTERY && percent is >= 0 and <= LowPercent;
        }
    }

    /// <summary>Touchpads don't count.</summary>
    public static bool HasTouchScreen
    {
        get
        {
            using var devices = SDL_GetTouchDevices();
            for (var i = 0; i < devices?.Count; i++)
            {
                if (SDL_GetTouchDeviceType(devices[i]) == SDL_TouchDeviceType.SDL_TOUCH_DEVICE_DIRECT)
                    return true;
            }
            return false;
        }
    }

    public Gamepads Gamepads { get; }
    /// <inheritdoc cref="App.Size"/>
    public Vector2 Size { get; private set; }
    public float Density { get; private set; }
    public bool IsScripted { get; }
    public bool HasFocus => isInFront || IsScripted;
    public bool IsMinimised { get; private set; }
    /// <summary>True if the player has pressed the window's close button since the last frame.</summary>
    public bool WantsToClose { get; private set; }

    /// <inheritdoc cref="App.FullScreen"/>
    public bool FullScreen
    {
        get => fullScreen;
        set
        {
            if (fullScreen != value)
                SDL_SetWindowFullscreen(window, fullScreen = value);
        }
    }

    /// <summary>While true, the cursor is hidden and the mouse only reports how far it moved.</summary>
    public bool CapturesMouse
    {
        get => captured;
        set
        {
            if (captured == value)
                return;
            if (!value)
                CentreMouse(); // the hidden cursor has moved while the player looked around, mostly into a corner
            SDL_SetWindowRelativeMouseMode(window, captured = value);
        }
    }

    void CentreMouse()
    {
        int width, height;
        SDL_GetWindowSize(window, &width, &height);
        SDL_WarpMouseInWindow(window, width / 2f, height / 2f);
    }

    /// <summary>
    /// Moves a captured mouse back into the window. Outside, it doesn't report its movements. It can be outside when the game captures it,
    /// or when the window gets the focus.
    /// </summary>
    void FetchMouse()
    {
        var wasLost = isMouseLost;
        // While a button is down, the player may be dragging the window by its frame.
        isMouseLost = captured && isInFront && SDL_GetMouseFocus() != window && SDL_GetGlobalMouseState(null, null) == 0;
        // Only one attempt, because some systems don't let a game move the mouse.
        if (isMouseLost && !wasLost)
            CentreMouse();
    }

    /// <summary>While true, the window also reports typed text, not only keys.</summary>
    public bool ReportsText
    {
        get => typing;
        set
        {
            if (typing == value)
                return;
            typing = value;
            if (value)
                SDL_StartTextInput(window);
            else
                SDL_StopTextInput(window);
        }
    }

    public nint Function(string name) => SDL_GL_GetProcAddress(name);
    public void Show() => SDL_GL_SwapWindow(window);
    public static bool OpenPage(string address) => SDL_OpenURL(address);
    public static void Sleep(double seconds) => SDL_DelayPrecise((ulong)(seconds * 1e9));

    public void ReadEvents(Input input)
    {
        WantsToClose = false;
        SDL_Event news;
        while (SDL_PollEvent(&news))
        {
            switch (news.Type)
            {
                case SDL_EventType.SDL_EVENT_QUIT:
                case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                    WantsToClose = true;
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                    Measure();
                    Remember();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                    isInFront = true;
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                    isInFront = false;
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                    IsMinimised = true;
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                case SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                    IsMinimised = false;
                    break;
                case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                    input.Send(new(DeviceEventKind.PointerMoved)
                    {
                        Place = Pixels(news.motion.x, news.motion.y),
                        // While captured, not in pixels: the same hand movement must turn the view equally far on a high-density screen.
                        Moved = captured ? new(news.motion.xrel, news.motion.yrel) : Pixels(news.motion.xrel, news.motion.yrel),
                    });
                    break;
                case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
                case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                    input.Send(new(news.button.down ? DeviceEventKind.PointerPressed : DeviceEventKind.PointerReleased)
                    {
                        Place = Pixels(news.button.x, news.button.y),
                        Button = news.button.button,
                    });
                    break;
                case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                    input.Send(new(DeviceEventKind.Wheel)
                    {
                        Place = Pixels(news.wheel.mouse_x, news.wheel.mouse_y),
                        Moved = new(news.wheel.x, news.wheel.y),
                    });
                    break;
                case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                    Send(input, DeviceEventKind.PointerPressed, news.tfinger);
                    break;
                case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                    Send(input, DeviceEventKind.PointerMoved, news.tfinger);
                    break;
                case SDL_EventType.SDL_EVENT_FINGER_UP:
                    Send(input, DeviceEventKind.PointerReleased, news.tfinger);
                    break;
                case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                    Send(input, DeviceEventKind.PointerCancelled, news.tfinger);
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN:
                    fullScreen = true;
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN:
                    fullScreen = false;
                    break;
                case SDL_EventType.SDL_EVENT_KEY_DOWN when news.key.repeat:
                    break;
                // Reported as a separate key. The plain Return key would also use the thing that the player aims at.
                case SDL_EventType.SDL_EVENT_KEY_DOWN
                    when news.key.scancode == SDL_Scancode.SDL_SCANCODE_RETURN && (news.key.mod & SDL_Keymod.SDL_KMOD_ALT) != 0:
                    input.Press("Alt+Return");
                    break;
                case SDL_EventType.SDL_EVENT_KEY_DOWN:
                case SDL_EventType.SDL_EVENT_KEY_UP:
                    var kind = news.key.down ? DeviceEventKind.KeyPressed : DeviceEventKind.KeyReleased;
                    input.Send(new(kind) { Key = Name(news.key.scancode) });
                    break;
                case SDL_EventType.SDL_EVENT_KEYMAP_CHANGED:
                    printed.Clear();
                    break;
                case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                    input.Send(new(DeviceEventKind.Typed) { Text = Marshal.PtrToStringUTF8((nint)news.text.text) ?? "" });
                    break;
                default:
                    Gamepads.Read(news, input);
                    break;
            }
        }
        FetchMouse();
    }

    // Fingers are numbered from 0. A new finger gets the first free number.
    void Send(Input input, DeviceEventKind kind, in SDL_TouchFingerEvent finger)
    {
        var number = fingers.IndexOf(finger.fingerID);
        if (number < 0)
            number = fingers.IndexOf(0);
        if (number < 0)
        {
            number = fingers.Count;
            fingers.Add(0);
        }
        fingers[number] = kind is DeviceEventKind.PointerPressed or DeviceEventKind.PointerMoved ? finger.fingerID : 0;
        input.Send(new(kind) { PointerId = number, Place = new Vector2(finger.x, finger.y) * Size });
    }

    // Keys are named by their position on an American keyboard, so that W, A, S and D are next to each other on every layout.
    string Name(SDL_Scancode key) => keys[(int)key] ??= SDL_GetScancodeName(key) ?? "";

    /// <summary>The label of this key on the player's keyboard. If a key has two, such as Greek and Latin, the Latin one.</summary>
    public string Printed(string key)
    {
        if (printed.TryGetValue(key, out var name))
            return name;
        // With key_event, SDL answers as for a pressed key: with the digits on French keyboards, and with Latin letters on Greek ones.
        var code = SDL_GetKeyFromScancode(SDL_GetScancodeFromName(key), SDL_Keymod.SDL_KMOD_NONE, key_event: true);
        name = SDL_GetKeyName(code);
        return printed[key] = string.IsNullOrEmpty(name) ? key : name;
    }

    Vector2 Pixels(float x, float y) => new Vector2(x, y) * SDL_GetWindowPixelDensity(window);

    void Measure()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        Size = new(Math.Max(width, 1), Math.Max(height, 1));
        Density = SDL_GetWindowDisplayScale(window);
    }

    void Remember()
    {
        var flags = SDL_GetWindowFlags(window);
        if (memory == null || flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN))
            return;
        memory.Set(MaximisedKey, flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED));
        if (flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED))
            return;
        int width, height;
        SDL_GetWindowSize(window, &width, &height);
        memory.Set(WidthKey, width);
        memory.Set(HeightKey, height);
    }

    public void Dispose()
    {
        Gamepads.Dispose();
        SDL_GL_DestroyContext(context);
        X11Events.AreIgnored = true;
        SDL_DestroyWindow(window);
        X11Events.AreIgnored = false;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
