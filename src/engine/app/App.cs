using System.Collections.Concurrent;
using System.Diagnostics;
using System.Numerics;

namespace Tollaven.Engine;

/// <summary>The frame's owner, and the way to everything a component needs.</summary>
public sealed class App : IDisposable
{
    readonly Stopwatch watch = Stopwatch.StartNew();
    readonly ConcurrentQueue<Action> posted = new();
    readonly Dictionary<string, Chance> chances = [];
    readonly int seed;

    /// <summary>Opens an app that has no window: focused, silent, and as fast as the caller steps it.</summary>
    public static App WithoutWindow(string folder, int seed = 1, Vector2? size = null) => new(folder, seed, size ?? new(1280, 720));

    App(string folder, int seed, Vector2 size)
    {
        this.seed = seed;
        Folder = folder;
        Size = size;
        Log.Use();
        Game = Real.Child(longest: 0.1);
        Store = new Store(folder);
        World = new World(this);
    }

    public Log Log { get; } = new();
    public Calendar Calendar { get; } = new();
    /// <summary>Never stops: for windows, flying coins and deliveries that are due whatever happens.</summary>
    public Clock Real { get; } = new();
    /// <summary>For the world. A stall never lets it jump by more than a tenth of a second.</summary>
    public Clock Game { get; }
    /// <summary>Where saved games live.</summary>
    public string Folder { get; }
    public Store Store { get; }
    public World World { get; }
    public Look Look { get; } = new();
    public Input Input { get; } = new();

    public long Frame { get; private set; }
    /// <summary>Time the program really took, for measuring.</summary>
    public TimeSpan Elapsed => watch.Elapsed;

    /// <summary>The window's inside in pixels.</summary>
    public Vector2 Size { get; private set; }
    public bool HasFocus { get; private set; } = true;
    /// <summary>Minimised.</summary>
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

    public void Quit() => wantsToQuit = true;
    bool wantsToQuit;

    /// <summary>One frame of this length.</summary>
    public void Step(double seconds)
    {
        Log.Use();
        Frame++;
        while (posted.TryDequeue(out var job))
            Guarded(job, "posted job");

        Real.Advance(seconds);
        World.Start();
        World.Update();
        World.Steps.Run();
        World.LateUpdate();
        World.AfterLayout();
        World.Steps.PictureDrawn();
        if (wantsToQuit)
            Close();
    }

    void Guarded(Action job, string name)
    {
        try
        {
            job();
        }
        catch (Exception problem)
        {
            Log.Error(name, problem);
        }
    }

    void Close()
    {
        if (IsQuitting)
            return;
        IsQuitting = true;
        Quitting.Raise();
        World.CloseAll();
        Store.Save();
    }

    public void Dispose() => Close();
}
