using Tollaven.Engine;

namespace Tollaven;

/// <summary>Writes the store to disk one second after the first request, or at once when the game closes.</summary>
public sealed class StationPreferenceFlusher : Component
{
    const float Interval = 1;

    static StationPreferenceFlusher? instance;
    static bool dirty;
    static bool quitting;
    static double due;

    public static void SaveNow()
    {
        Game.Store.SaveInBackground();
        dirty = false;
    }

    public static void Request()
    {
        if (quitting)
        {
            SaveNow();
            return;
        }
        if (!dirty)
            due = Game.App.Real.Now + Interval;
        dirty = true;
        if (instance.Alive() == null)
            instance = Game.Lasting.Add(new Node(nameof(StationPreferenceFlusher))).Add(new StationPreferenceFlusher());
    }

    static void Flush()
    {
        if (dirty)
            SaveNow();
    }

    public static void Reset()
    {
        instance = null;
        dirty = quitting = false;
        Game.App.Quitting.Add(OnQuitting);
    }

    static void OnQuitting()
    {
        quitting = true;
        Flush();
    }

    protected override void Update()
    {
        if (dirty && App.Real.Now >= due)
            SaveNow();
    }

    protected override void Destroyed() => Flush();
}
