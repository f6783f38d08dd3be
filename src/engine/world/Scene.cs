namespace Tollaven.Engine;

/// <summary>A place of its own: the root of a tree. Several can live side by side.</summary>
public sealed class Scene(string name) : Node(name)
{
    internal App Owner { get; private set; } = null!;

    /// <summary>Ready to be opened; until then its nodes sleep.</summary>
    public bool IsLoaded { get; private set; }
    public bool IsOpen { get; private set; }
    public bool IsClosing { get; private set; }

    /// <summary>Its builder gave up; the log tells why.</summary>
    public bool HasFailed { get; private set; }
    public Exception? Failure { get; private set; }

    /// <summary>How much of it stands, 0 to 1.</summary>
    public float Progress { get; private set; }

    /// <summary>Builds the scene piece by piece; each piece tells how far the building has come.</summary>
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

    /// <summary>Wakes everything in it, in the order of the tree. Whoever fails is logged, and the others wake all the same.</summary>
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
