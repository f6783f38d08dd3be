namespace Tollaven;

/// <summary>Groups what one action changes, so that the disk sees all of it or nothing, and is written once.</summary>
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

    /// <summary>What is asked to be saved inside is on disk when the scope closes.</summary>
    public static Scope Begin() => Open(false);
    /// <summary>What is asked to be saved inside may wait a second, unless a scope within this one can't.</summary>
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
