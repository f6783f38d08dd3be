namespace Tollaven.Engine;

/// <summary>The root of a tree of nodes. Several scenes can be open at the same time.</summary>
public sealed class Scene(string name) : Node(name)
{
    internal App Owner { get; private set; } = null!;

    /// <summary>True when the scene is completely built. Its nodes stay inactive until <see cref="Open"/> is called.</summary>
    public bool IsLoaded { get; private set; }
    public bool IsOpen { get; private set; }
    public bool IsClosing { get; private set; }

    /// <summary>True if building ended before the scene was complete.</summary>
    public bool HasFailed { get; private set; }
    /// <summary>The error that stopped the building.</summary>
    public Exception? Failure { get; private set; }

    /// <summary>How much of the scene is built, from 0 to 1.</summary>
    public float Progress { get; private set; }

    /// <summary>Builds the scene piece by piece. After each piece, <paramref name="pieces"/> returns the progress from 0 to 1.</summary>
    internal IEnumerator<Wait> Build(App app, IEnumerable<float> pieces)
    {
        var started = app.Elapsed;
        try
        {
            using var piece = pieces.GetEnumerator();
            while (BuildNext(piece))
            {
                Progress = piece.Current;
                if (app.Elapsed - started < app.LoadingSlice)
                    continue;
                yield return Wait.Frame;
                started = app.Elapsed;
            }
            Progress = 1;
            IsLoaded = true;
        }
        finally
        {
            HasFailed = !IsLoaded;
        }
    }

    bool BuildNext(IEnumerator<float> piece)
    {
        try
        {
            return piece.MoveNext();
        }
        catch (Exception problem)
        {
            Failure = problem;
            throw;
        }
    }

    internal void Join(App app)
    {
        Owner = app;
        Enter(this);
    }

    /// <summary>Activates all nodes, in the order of the tree. If a component fails, the error is logged and the others go on.</summary>
    public void Open()
    {
        IsLoaded = true;
        if (Active)
            Wake();
        IsOpen = true;
    }

    public void Close()
    {
        if (IsClosing)
            return;
        IsClosing = true;
        Destroy();
        Owner.World.Forget(this);
    }
}
