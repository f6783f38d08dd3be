namespace Tollaven.Engine;

/// <summary>What a routine waits for before its next step.</summary>
public readonly struct Wait
{
    internal enum Kind : byte { Frame, Drawn, Seconds, Until, Steps, Tween }

    internal readonly Kind kind;
    internal readonly double seconds;
    internal readonly object? target;

    Wait(Kind kind, double seconds = 0, object? target = null)
    {
        this.kind = kind;
        this.seconds = seconds;
        this.target = target;
    }

    public static Wait Frame => new(Kind.Frame);
    /// <summary>Waits until this frame has been drawn.</summary>
    public static Wait Drawn => new(Kind.Drawn);
    /// <summary>Uses the node's clock, unless another one is given.</summary>
    public static Wait Seconds(double seconds, Clock? clock = null) => new(Kind.Seconds, seconds, clock);
    public static Wait Until(Func<bool> condition) => new(Kind.Until, 0, condition);
    /// <summary>Runs these steps to their end first. If the routine is stopped, they stop too.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new(Kind.Steps, 0, steps);
    public static Wait For(Tween tween) => new(Kind.Tween, 0, tween);
}

/// <summary>A coroutine: steps that run one after the other, over several frames.</summary>
public sealed class Routine(Node node, IEnumerator<Wait> steps)
{
    readonly Stack<IEnumerator<Wait>> nested = new([steps]);
    Wait wait;
    double due;
    long frame;
    bool running;

    public bool IsDone { get; private set; }
    internal bool ForPicture => wait.kind == Wait.Kind.Drawn;

    /// <summary>Ends the routine. Its open using and finally blocks still run, innermost first.</summary>
    public void Stop()
    {
        if (IsDone)
            return;
        IsDone = true;
        node.Forget(this);
        if (!running)
            CleanUp();
    }

    void CleanUp()
    {
        while (nested.TryPop(out var inner))
        {
            try
            {
                inner.Dispose();
            }
            catch (Exception problem)
            {
                Log.Here.Error($"{node.Path} {inner.GetType().Name}", problem);
            }
        }
    }

    internal bool IsDue(long now) => wait.kind switch
    {
        Wait.Kind.Frame => now > frame,
        Wait.Kind.Seconds => ((Clock?)wait.target ?? node.Clock).Now >= due,
        Wait.Kind.Until => ((Func<bool>)wait.target!)(),
        Wait.Kind.Tween => ((Tween)wait.target!).IsDone,
        _ => true,
    };

    internal void Step(long now)
    {
        running = true;
        try
        {
            while (!IsDone)
            {
                if (!nested.Peek().MoveNext())
                {
                    nested.Pop().Dispose();
                    if (nested.Count == 0)
                        break;
                    continue; // the outer steps continue in the same frame
                }
                wait = nested.Peek().Current;
                if (wait.kind == Wait.Kind.Steps)
                {
                    nested.Push((IEnumerator<Wait>)wait.target!);
                    continue;
                }
                frame = now;
                if (wait.kind == Wait.Kind.Seconds)
                    due = ((Clock?)wait.target ?? node.Clock).Now + wait.seconds;
                return;
            }
        }
        finally
        {
            running = false;
            if (IsDone)
                CleanUp();
        }
        Stop();
    }

    internal string Name => $"{node.Path} {(nested.TryPeek(out var inner) ? inner : steps).GetType().Name}";
}

/// <summary>
/// Calls an action later, even if the node is inactive by then, but not if it is destroyed. Setting it again replaces the earlier call.
/// </summary>
public sealed class Delay(Node node)
{
    Action? action;
    double due, every;
    bool listed;

    public bool IsSet => action != null;

    public Delay Set(double seconds, Action action) => Plan(seconds, 0, action);
    /// <summary>Calls the action at regular intervals. After a slow frame, it makes up for the missed calls.</summary>
    public Delay SetEvery(double seconds, Action action) => Plan(seconds, seconds, action);
    public void Cancel() => action = null;

    Delay Plan(double seconds, double again, Action what)
    {
        action = what;
        every = again;
        due = node.Clock.Now + seconds;
        if (!listed)
            node.App.World.Steps.Add(this);
        listed = true;
        return this;
    }

    /// <summary>Makes the call if it is due. Returns false if none is left.</summary>
    internal bool Step()
    {
        while (action is { } call && !node.IsDestroyed && node.Clock.Now >= due)
        {
            if (every > 0)
                due += every;
            else
                action = null;
            try
            {
                call();
            }
            catch (Exception problem)
            {
                Log.Here.Error($"{node.Path} delay", problem);
            }
        }
        return listed = action != null && !node.IsDestroyed;
    }
}

/// <summary>Runs all routines that are due, then the delays, then the tweens.</summary>
sealed class Steps(App app)
{
    readonly List<Routine> routines = [];
    readonly List<Delay> delays = [];
    readonly List<Tween> tweens = [];

    internal void Begin(Routine routine)
    {
        Step(routine);
        if (!routine.IsDone)
            routines.Add(routine);
    }

    internal void Add(Delay delay) => delays.Add(delay);
    internal void Add(Tween tween) => tweens.Add(tween);

    internal void Run()
    {
        Resume(forPicture: false);
        Keep(delays, delay => delay.Step());
        Keep(tweens, tween => tween.Step());
    }

    /// <summary>Continues the routines that wait for <see cref="Wait.Drawn"/>.</summary>
    internal void PictureDrawn() => Resume(forPicture: true);

    void Resume(bool forPicture)
    {
        var count = routines.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = routines[i];
            if (!routine.IsDone && routine.ForPicture == forPicture && IsDue(routine))
                Step(routine);
        }
        routines.RemoveAll(routine => routine.IsDone);
    }

    bool IsDue(Routine routine)
    {
        try
        {
            return routine.IsDue(app.Frame);
        }
        catch (Exception problem)
        {
            Fail(routine, problem);
            return false;
        }
    }

    void Step(Routine routine)
    {
        try
        {
            routine.Step(app.Frame);
        }
        catch (Exception problem)
        {
            Fail(routine, problem);
        }
    }

    void Fail(Routine routine, Exception problem)
    {
        app.Log.Error(routine.Name, problem);
        routine.Stop();
    }

    // Runs every item and removes the finished ones. Items that are added by a step first run in the next frame.
    static void Keep<T>(List<T> list, Func<T, bool> step)
    {
        var count = list.Count;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var each = list[i];
            if (step(each))
                list[kept++] = each;
        }
        list.RemoveRange(kept, count - kept);
    }

    internal void Replace(Node node, string property)
    {
        foreach (var tween in tweens)
        {
            if (tween.Changes(node, property))
                tween.Stop();
        }
    }
}
