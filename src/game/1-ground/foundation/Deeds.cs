namespace Tollaven;

/// <summary>
/// What happens in the game, told once by whoever does it: each kind is a record of the area that it happens in. Lessons, tasks and
/// reports listen, and need not be known to be told.
/// </summary>
public static class Deeds
{
    /// <summary>Belongs into the write that saves the deed, so that what a listener notes is saved with it.</summary>
    public static void Tell<T>(T deed) where T : struct => Told<T>.Signal.Raise(deed);

    /// <summary>Listens until the game ends; best begun in an area's Start.</summary>
    public static void Hear<T>(Action<T> listener) where T : struct => Told<T>.Signal.Add(listener);

    static class Told<T>
    {
        public static readonly Engine.Signal<T> Signal = Game.Signal<T>();
    }
}
