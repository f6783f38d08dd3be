using System.Collections.Concurrent;
using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Tollaven.Engine;

/// <summary>Runs the frames and gives components access to the rest of the engine.</summary>
public sealed class App : IDisposable
{
    readonly Stopwatch watch = Stopwatch.StartNew();
    readonly ConcurrentQueue<Action> posted = new();
    readonly Dictionary<string, Chance> chances = [];
    readonly int seed;
    readonly IDisposable? folderLock;
    readonly Dispatcher dispatcher;
    Window? window;

    /// <summary>Opens the game's window. Call Run next.</summary>
    public static App WithWindow(WindowOptions options, string folder, int seed)
    {
        var app = new App(folder, seed, default);
        app.window = new Window(options, app.Store);
        if (options.Icon is { } icon)
            app.window.ShowIcon(app.Assets.Picture(icon));
        app.Renderer = new Renderer(app.window.Function, app.Look, app.Interface);
        app.Resize(app.window.Size);
        app.Input.Printed = app.window.Printed;
        app.Audio.OpenDevice();
        SaveQueue.IsInBackground = true;
        return app;
    }

    /// <summary>An app without a window or sound, for tests. It counts as focused. Time only passes when the caller calls Step.</summary>
    public static App WithoutWindow(string folder, int seed = 1, Vector2? size = null) => new(folder, seed, size ?? new(1280, 720));

    App(string folder, int seed, Vector2 size)
    {
        this.seed = seed;
        Folder = folder;
        Leave = Quit;
        Resize(size);
        Log.Use();
        Game = Real.Child(longest: 0.1);
        folderLock = FolderLock.Take(folder);
        try
        {
            Store = new Store(folder);
        }
        catch
        {
            folderLock?.Dispose();
            throw;
        }
        World = new World(this);
        Interface = new Interface(this);
        Input = new Input(this);
        dispatcher = new Dispatcher(this);
        Physics = new Physics(this);
        Audio = new Audio(this);
    }

    public Log Log { get; } = new();
    public Calendar Calendar { get; } = new();
    /// <summary>
    /// Never stops. For windows, flying coins and deliveries, which go on while the world is paused. In one frame, it advances by ten
    /// seconds at most, because Windows also counts the time that the computer sleeps.
    /// </summary>
    public Clock Real { get; } = new() { Longest = 10 };
    /// <summary>
    /// For the world. Paused while another window has the focus. After a stall, it moves on by a tenth of a second at most.
    /// </summary>
    public Clock Game { get; }
    /// <summary>The languages of the player's system, such as "de" or "zh", the preferred one first. Empty without a window.</summary>
    public string[] Languages => window == null ? [] : DeviceLanguages;
    /// <summary>The same languages, for code that runs before there is an app.</summary>
    public static string[] DeviceLanguages => Window.Languages;
    /// <summary>The folder of the saved game.</summary>
    public string Folder { get; }
    public Store Store { get; }
    public World World { get; }
    public Assets Assets => Assets.Shipped;
    public Physics Physics { get; }
    public Look Look { get; } = new();
    public Figures Figures { get; } = new();
    public Audio Audio { get; }
    public Interface Interface { get; }
    public Input Input { get; }

    /// <summary>Null without a window.</summary>
    public Renderer? Renderer { get; private set; }

    /// <summary>Null without a window.</summary>
    public Gamepads? Gamepads => window?.Gamepads;
    /// <summary>Facts about the player's computer. Without a window, those about screen and graphics chip are missing.</summary>
    public Machine Machine => Renderer?.Describe(Window.ScreenPixels) ?? new();
    /// <summary>True while the computer runs on a battery that is nearly empty.</summary>
    public bool SavesPower => window != null && Window.IsBatteryLow;
    /// <summary>From 0 to 1. A computer without a battery counts as full. Null if the system doesn't know.</summary>
    public float? BatteryLevel => window == null ? 1 : Window.BatteryLevel;
    /// <summary>True if a script or a test plays, not a person.</summary>
    public bool IsScripted => window is not { IsScripted: false };
    /// <summary>Some systems only report a touch screen after it was touched.</summary>
    public bool HasTouchScreen => Input.LastDevice == Device.Touch || window != null && Window.HasTouchScreen;

    public long Frame { get; private set; }
    public FrameTimes Times { get; } = new();
    /// <summary>Real time since this app was created, for measuring. Unlike the clocks, it also moves on within a frame.</summary>
    public TimeSpan Elapsed => watch.Elapsed;

    /// <summary>The size of the window's content, in pixels.</summary>
    public Vector2 Size { get; private set; }
    /// <summary>The system's display scale: 2 on a screen where everything is shown twice as large.</summary>
    public float Density => window?.Density ?? 1;
    public bool HasFocus { get; private set; } = true;
    /// <summary>True while the window is minimised.</summary>
    public bool IsPaused { get; private set; }
    public bool IsQuitting { get; private set; }

    public Signal<bool> FocusChanged { get; } = new();
    public Signal<bool> PauseChanged { get; } = new();
    /// <summary>Raised once, when the game is certain to end. All scenes are still open.</summary>
    public Signal Quitting { get; } = new();

    /// <summary>Random numbers for one purpose. Each has its own series, so an additional customer doesn't change the next cards.</summary>
    public Chance Random(string name)
    {
        if (!chances.TryGetValue(name, out var chance))
            chances[name] = chance = new Chance(seed, name);
        return chance;
    }

    /// <summary>Runs a job at the beginning of the next frame. Can be called from any thread.</summary>
    public void Post(Action job) => posted.Enqueue(job);

    /// <summary>Shows an error on the console and in a dialog. Players who started the game by its icon don't see the console.</summary>
    public static void Alert(string title, string text)
    {
        Log.Print(new(LogLevel.Error, text));
        Window.Alert(title, text);
    }

    /// <summary>The error that forced the game to end. Null if there was none.</summary>
    public Exception? Failure { get; private set; }

    /// <summary>Ends the game because of an error.</summary>
    public void GiveUp(Exception cause)
    {
        Failure = cause;
        Quit();
    }

    /// <summary>
    /// Called when the player wants to leave, with the window's close button or the game's own. It may ask a question before it calls Quit.
    /// </summary>
    public Action Leave { get; set; }

    /// <summary>Ends the game after this frame, without asking the player.</summary>
    public void Quit() => wantsToQuit = true;
    bool wantsToQuit, isDisposed;

    /// <summary>Runs frames in real time until the player leaves or <paramref name="until"/> returns true.</summary>
    public void Run(Func<bool>? until = null)
    {
        // When the computer shuts down, on Ctrl+C, and when the terminal is closed, the game must still end properly and save.
        using var ended = PosixSignalRegistration.Create(PosixSignal.SIGTERM, QuitInstead);
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, QuitInstead);
        using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, QuitInstead);
        var last = watch.Elapsed;
        while (!IsQuitting && until?.Invoke() != true)
        {
            var now = watch.Elapsed;
            Step((now - last).TotalSeconds);
            last = now;
            // A minimised window isn't drawn, so waiting for the screen doesn't limit the frame rate. 20 frames a second are enough.
            var frame = IsPaused ? 0.05 : 1.0 / FrameRate;
            var rest = frame - (watch.Elapsed - now).TotalSeconds;
            if (rest > 0)
                Window.Sleep(rest);
        }
    }

    void QuitInstead(PosixSignalContext signal)
    {
        signal.Cancel = true;
        Post(Quit);
    }

    /// <summary>How much time building a scene may take in each frame.</summary>
    public TimeSpan LoadingSlice { get; set; } = TimeSpan.FromMilliseconds(20);

    /// <summary>True if nothing may load in the background. Tests need this, so that their results don't depend on timing.</summary>
    public bool LoadsAtOnce => LoadingSlice == TimeSpan.MaxValue;

    /// <summary>The most frames per second.</summary>
    public int FrameRate { get; set; } = 60;

    /// <summary>The player can also change this outside the game, for example in a menu of their desktop.</summary>
    public bool FullScreen
    {
        get => window?.FullScreen ?? fullScreen;
        set
        {
            fullScreen = value;
            window?.FullScreen = value;
        }
    }
    bool fullScreen;

    public string? LastPage { get; private set; }

    /// <summary>
    /// Opens an address in the player's browser. Returns false if no browser started. Without a window, it only sets LastPage.
    /// </summary>
    public bool OpenPage(string address)
    {
        LastPage = address;
        if (window == null || Window.OpenPage(address))
            return true;
        Log.Warning($"No browser opened {address}.");
        return false;
    }

    /// <summary>Tests and tools turn this off for frames that nobody will see. Picture() still works.</summary>
    public bool ShowsFrames { get; set; } = true;

    /// <summary>
    /// Prepares these models and everything in the world, so that no frame stalls when they are first seen. Run it behind a loading
    /// screen. It waits until a view is active.
    /// </summary>
    /// <inheritdoc cref="Renderer.WarmUp"/>
    public IEnumerator<Wait> WarmUp(IEnumerable<Model> models, Action? dayIsReady = null, Func<double>? rest = null)
    {
        if (Renderer != null && ShowsFrames)
            yield return Wait.For(Renderer.WarmUp(models, this, dayIsReady, rest));
    }

    /// <summary>Frees memory that is no longer needed. That takes a whole frame, so call it before or behind a loading screen.</summary>
    public void FreeMemory()
    {
        if (Renderer == null)
            return;
        Renderer.ForgetUnseenPictures();
        NativeHeap.Trim();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    /// <summary>A screenshot.</summary>
    public Picture Picture() =>
        Renderer?.Picture(Size, Real.Now) ?? throw new InvalidOperationException("Without a window there is nothing to see.");

    /// <summary>Sets whether the window has the focus and whether it is minimised. Tests without a window call this themselves.</summary>
    public void SetFocus(bool focus, bool paused = false)
    {
        var (focusChanged, pauseChanged) = (HasFocus != focus, IsPaused != paused);
        (HasFocus, IsPaused) = (focus, paused);
        Game.Paused = !focus || paused; // the day must not go on while the player is away
        mustSave |= focusChanged && !focus || pauseChanged && paused;
        if (focusChanged)
            FocusChanged.Raise(focus);
        if (pauseChanged)
            PauseChanged.Raise(paused);
    }
    bool mustSave;

    /// <summary>Sets the size of the window's content, in pixels. Tests without a window call this themselves.</summary>
    public void Resize(Vector2 size)
    {
        Size = Look.Camera.Size = size;
        PicturePrint.WindowLines = window == null ? 0 : (int)size.Y;
    }

    /// <summary>Runs one frame of this length.</summary>
    public void Step(double seconds)
    {
        Log.Use();
        Frame++;
        Times.Begin();

        // events
        if (window != null)
        {
            window.CapturesMouse = Input.CapturesMouse;
            window.ReportsText = Interface.Focus.Alive() != null;
            window.ReadEvents(Input);
            Resize(window.Size);
            SetFocus(window.HasFocus, window.IsMinimised);
            if (window.WantsToClose)
                Log.Guard("leaving", Leave);
        }
        while (posted.TryDequeue(out var job))
            Log.Guard("posted job", job);

        Input.ReadEvents();

        Real.Advance(seconds);
        Look.Camera.Advance(Real.Delta);
        var events = Times.Lap();
        Physics.Advance();
        Times.Physics = Times.Lap();
        dispatcher.Deliver();
        World.Start();
        World.Update();
        World.Steps.Run();
        Figures.Animate();
        World.LateUpdate();
        Figures.Settle();
        Audio.Listen(Look.Camera.Place, Look.Camera.Turn);
        Times.Update = events + Times.Lap();
        Interface.LayoutNow();
        World.AfterLayout();
        Times.Layout = Times.Lap();

        // draw
        if (window != null && !IsPaused && ShowsFrames)
        {
            Renderer!.Draw(Size, Real.Now);
            Times.Drawing = Times.Lap();
            window.Show();
        }
        else
            Times.Drawing = 0;
        Times.Showing = Times.Lap();
        Times.Drawing += Times.Showing;
        World.Steps.PictureDrawn();

        // end
        if (mustSave)
            Store.SaveInBackground();
        mustSave = false;
        Times.End();
        if (wantsToQuit)
            Close();
    }

    void Close()
    {
        if (IsQuitting)
            return;
        IsQuitting = true;
        Quitting.Raise();
        World.CloseAll();
        Store.Save();
        Physics.Dispose();
    }

    /// <summary>Ends the game as a crash would: Quitting isn't raised, and nothing is saved that wasn't on its way to the disk.</summary>
    public void Abandon()
    {
        if (!IsQuitting)
        {
            IsQuitting = true;
            foreach (var scene in World.Scenes)
                scene.Vanish();
            Physics.Dispose();
        }
        Dispose();
    }

    public void Dispose()
    {
        if (isDisposed)
            return;
        isDisposed = true;
        Close();
        SaveQueue.Finish();
        (SaveQueue.IsInBackground, SaveQueue.Patience) = (false, Timeout.InfiniteTimeSpan);
        Audio.Dispose();
        Renderer?.Dispose();
        window?.Dispose();
        folderLock?.Dispose();
    }
}
