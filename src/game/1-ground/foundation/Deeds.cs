namespace Tollaven;

/// <summary>
/// Announces deeds, which are the events of the game. Each kind of deed is a record in the area where it happens. Lessons, tasks and
/// reports listen, and the code that announces a deed doesn't need to know them.
/// </summary>
public static class Deeds
{
    /// <summary>
    /// Announces a deed. Call this inside the write that saves the deed, so that everything that listeners change is saved with it.
    /// </summary>
    public static void Tell<T>(T deed) where T : struct => Listeners<T>.Signal.Raise(deed);

    /// <summary>Listens until the game ends. Usually called in <see cref="Area.Start"/>.</summary>
    public static void Hear<T>(Action<T> listener) where T : struct => Listeners<T>.Signal.Add(listener);

    static class Listeners<T>
    {
        public static readonly Engine.Signal<T> Signal = Game.Signal<T>();
    }
}
