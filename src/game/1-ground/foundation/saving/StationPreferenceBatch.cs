namespace Tollaven;

/// <summary>Groups the changes of one action, so that either all of them are saved or none. They are written to disk together.</summary>
public static class StationPreferenceBatch
{
    static int depth;
    static bool pending;
    static bool deferOutermost;

    public readonly struct Scope : IDisposable
    {
        public void Dispose()
        {
            if (--depth > 0 || !pending)
                return;
            pending = false;
            if (deferOutermost)
                StationPreferenceFlusher.Request();
            else
                StationPreferenceFlusher.SaveNow();
        }
    }

    /// <summary>
    /// Begins a group of changes. They are saved in a single write when the outermost scope closes, if anything inside asked for a save.
    /// </summary>
    public static Scope Begin() => Open(false);
    /// <summary>
    /// Like <see cref="Begin"/>, but the disk is written up to a second later, unless a scope inside this one was opened with Begin.
    /// </summary>
    public static Scope BeginDeferred() => Open(true);

    public static Scope Open(bool defer)
    {
        deferOutermost = depth++ == 0 ? defer : deferOutermost && defer;
        return default;
    }

    public static void Save()
    {
        if (depth > 0)
            pending = true;
        else
            StationPreferenceFlusher.SaveNow();
    }

    public static void SaveSoon()
    {
        if (depth > 0)
            pending = true;
        else
            StationPreferenceFlusher.Request();
    }

    public static void Reset()
    {
        depth = 0;
        pending = deferOutermost = false;
    }
}
