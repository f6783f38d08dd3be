using System.Collections.Concurrent;
using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Tollaven.Engine;

/// <summary>The frame's owner, and the way to everything a component needs.</summary>
public sealed class App : IDisposable
{
    readonly Stopwatch watch = Stopwatch.StartNew();
    readonly ConcurrentQueue<Action> posted = new();
    readonly Dictionary<string, Chance> chances = [];
    readonly int seed;
    readonly IDisposable? folderLock;
    readonly Dispatcher dispatcher;
    Window? window;

    /// <summary>Opens the game's window; Run keeps it alive until the player leaves.</summary>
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
        return app;
    }

    /// <summary>Opens an app that has no window: focused, silent, and as fast as the caller steps it.</summary>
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
    /// <summary>Never stops: for windows, flying coins and deliveries that are due whatever happens.</summary>
    public Clock Real { get; } = new();
    /// <summary>
    /// For the world. It stands while the player is at another window, and a stall never lets it jump by more than a tenth of a second.
    /// </summary>
    public Clock Game { get; }
    /// <summary>The languages of the player's machine, the preferred one first: "de", "zh". Empty without a window.</summary>
    public string[] Languages => window == null ? [] : DeviceLanguages;
    /// <summary>Languages, for use before there is an app.</summary>
    public static string[] DeviceLanguages => Window.Languages;
    /// <summary>Where saved games live.</summary>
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
    /// <summary>What the machine tells of itself. Without a window it is one without a graphics chip.</summary>
    public Machine Machine => Renderer?.Describe(Window.ScreenPixels) ?? new();
    /// <summary>The machine runs on a battery that is nearly empty.</summary>
    public bool SavesPower => window != null && Window.IsBatteryLow;
    /// <summary>How full the machine's battery is, from 0 to 1. Null when the system can't tell.</summary>
    public float? BatteryLevel => window == null ? 1 : Window.BatteryLevel;
    /// <summary>A script plays, and no player sits before the screen.</summary>
    public bool IsScripted => window is not { IsScripted: false };
    /// <summary>Some systems only know of a touch screen once it was touched.</summary>
    public bool HasTouchScreen => Input.LastDevice == Device.Touch || window != null && Window.HasTouchScreen;

    public long Frame { get; private set; }
    public FrameTimes Times { get; } = new();
    /// <summary>Time the program really took, for measuring.</summary>
    public TimeSpan Elapsed => watch.Elapsed;

    /// <summary>The window's inside in pixels.</summary>
    public Vector2 Size { get; private set; }
    /// <summary>How much larger the system shows things on this screen than on an ordinary one.</summary>
    public float Density => window?.Density ?? 1;
    public bool HasFocus { get; private set; } = true;
    /// <summary>The window is minimised.</summary>
    public bool IsPaused { get; private set; }
    public bool IsQuitting { get; private set; }

    public Signal<bool> FocusChanged { get; } = new();
    public Signal<bool> PauseChanged { get; } = new();
    /// <summary>Raised once, when leaving can no longer be stopped and everything still stands.</summary>
    public Signal Quitting { get; } = new();

    /// <summary>A source of luck of its own for each matter, so that one more customer does not change the cards.</summary>
    public Chance Random(string name)
    {
        if (!chances.TryGetValue(name, out var chance))
            chances[name] = chance = new Chance(seed, name);
        return chance;
    }

    /// <summary>Hands a job from any thread to the next frame.</summary>
    public void Post(Action job) => posted.Enqueue(job);

    /// <summary>On the console and, if there is a screen, in a dialog: who started the game by its icon sees no console.</summary>
    public static void Alert(string title, string text)
    {
        Console.Error.WriteLine(text);
        Window.Alert(title, text);
    }

    /// <summary>Why the game could not go on, when it did not end by the player's wish.</summary>
    public Exception? Failure { get; private set; }

    public void GiveUp(Exception cause)
    {
        Failure = cause;
        Quit();
    }

    /// <summary>The player wants to leave, by the close button of the window or of the game, which may have a question first.</summary>
    public Action Leave { get; set; }

    /// <summary>Ends the game after this frame, whatever the player says.</summary>
    public void Quit() => wantsToQuit = true;
    bool wantsToQuit, isDisposed;

    /// <summary>Frame after frame by the real clock, until the player leaves or something has happened.</summary>
    public void Run(Func<bool>? until = null)
    {
        // A machine that shuts down, Ctrl+C or a closed terminal ends the game as its close button does.
        using var ended = PosixSignalRegistration.Create(PosixSignal.SIGTERM, QuitInstead);
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, QuitInstead);
        using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, QuitInstead);
        var last = watch.Elapsed;
        while (!IsQuitting && until?.Invoke() != true)
        {
            var now = watch.Elapsed;
            Step((now - last).TotalSeconds);
            last = now;
            // Nobody looks at a minimised window, and drawing no longer sets the pace.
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

    /// <summary>How much of a frame a scene that is being built may take.</summary>
    public TimeSpan LoadingSlice { get; set; } = TimeSpan.FromMilliseconds(20);

    /// <summary>The most frames a second.</summary>
    public int FrameRate { get; set; } = 60;

    /// <summary>The window fills the screen. The player's system may change it as well.</summary>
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

    /// <summary>The address that was opened last.</summary>
    public string? LastPage { get; private set; }

    /// <summary>In the player's browser; false when none started. Without a window there is no player, and none is tried.</summary>
    public bool OpenPage(string address)
    {
        LastPage = address;
        if (window == null || Window.OpenPage(address))
            return true;
        Log.Warning($"No browser opened {address}.");
        return false;
    }

    /// <summary>Off for tools that only look now and then: Picture() still shows what is there.</summary>
    public bool ShowsFrames { get; set; } = true;

    /// <summary>
    /// For behind a cover: gets these models ready to be seen without a stall, and all that stands in the world once it has a view.
    /// </summary>
    /// <inheritdoc cref="Renderer.WarmUp"/>
    public IEnumerator<Wait> WarmUp(IEnumerable<Model> models, Action? dayIsReady = null, Func<double>? rest = null)
    {
        if (Renderer != null && ShowsFrames)
            yield return Wait.For(Renderer.WarmUp(models, this, dayIsReady, rest));
    }

    /// <summary>For behind a cover, when a place comes or goes: what is no longer needed leaves the memory.</summary>
    public void MakeRoom()
    {
        if (Renderer == null)
            return;
        Renderer.ForgetUnseenPictures();
        NativeHeap.GiveBack();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    /// <summary>What the player sees now.</summary>
    public Picture Picture() =>
        Renderer?.Picture(Size, Real.Now) ?? throw new InvalidOperationException("Without a window there is nothing to see.");

    /// <summary>Tells that the player turned away or came back. The window calls it, and so does a test that has none.</summary>
    public void Attend(bool focus, bool paused = false)
    {
        var (focusChanged, pauseChanged) = (HasFocus != focus, IsPaused != paused);
        (HasFocus, IsPaused) = (focus, paused);
        Game.Paused = !focus || paused; // nobody comes back to a day that went by without him
        owesSave |= focusChanged && !focus || pauseChanged && paused;
        if (focusChanged)
            FocusChanged.Raise(focus);
        if (pauseChanged)
            PauseChanged.Raise(paused);
    }
    bool owesSave;

    /// <summary>Tells how large the window is. The window calls it, and so does a test that has none.</summary>
    public void Resize(Vector2 size)
    {
        Size = Look.Camera.Size = size;
        PicturePrint.WindowLines = window == null ? 0 : (int)size.Y;
    }

    /// <summary>One frame of this length.</summary>
    public void Step(double seconds)
    {
        Log.Use();
        Frame++;
        Times.Begin();

        // events
        if (window != null)
        {
            window.CapturesMouse = Input.CapturesMouse;
            window.Types = Interface.Focus.Alive() != null;
            window.ReadEvents(Input);
            Resize(window.Size);
            Attend(window.HasFocus, window.IsMinimised);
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
        if (owesSave)
            Store.Save();
        owesSave = false;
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

    /// <summary>Ends like a crash: nobody is told and nothing is saved.</summary>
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
        Audio.Dispose();
        Renderer?.Dispose();
        window?.Dispose();
        folderLock?.Dispose();
    }
}
