namespace Tollaven.Engine;

/// <summary>An event. If a listener throws, the error is logged and the other listeners are still called.</summary>
public sealed class Signal
{
    Action[] listeners = [];

    public void Add(Action listener) => listeners = [.. listeners, listener];
    public void Remove(Action listener) => listeners = Listeners.Without(listeners, listener);
    public void Clear() => listeners = [];

    public void Raise()
    {
        foreach (var listener in listeners)
        {
            try
            {
                listener();
            }
            catch (Exception problem)
            {
                Log.Here.Error(Listeners.Name(listener), problem);
            }
        }
    }
}

/// <inheritdoc cref="Signal"/>
public sealed class Signal<T>
{
    Action<T>[] listeners = [];

    public void Add(Action<T> listener) => listeners = [.. listeners, listener];
    public void Remove(Action<T> listener) => listeners = Listeners.Without(listeners, listener);
    public void Clear() => listeners = [];

    public void Raise(T news)
    {
        foreach (var listener in listeners)
        {
            try
            {
                listener(news);
            }
            catch (Exception problem)
            {
                Log.Here.Error(Listeners.Name(listener), problem);
            }
        }
    }
}

static class Listeners
{
    // Makes a new array, so that a listener can be removed while the signal is being raised.
    public static T[] Without<T>(T[] listeners, T leaver) where T : Delegate
    {
        var at = Array.LastIndexOf(listeners, leaver);
        return at < 0 ? listeners : [.. listeners[..at], .. listeners[(at + 1)..]];
    }

    public static string Name(Delegate listener) => $"{listener.Method.DeclaringType?.Name}.{listener.Method.Name}";
}
