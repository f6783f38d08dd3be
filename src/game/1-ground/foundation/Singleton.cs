using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A component of which the game has only one. A second one logs an error and destroys its own node. Use <see cref="The"/> for what always
/// exists at the station, and <see cref="Active"/> for what may not exist.
/// </summary>
public abstract class Singleton<T> : Component where T : Singleton<T>
{
    static T? instance;

    /// <summary>Null if there is none, for example before the player buys it or before the station is built.</summary>
    public static T? Active => instance.Alive();
    /// <summary>Only for <see cref="The"/>, which is for things that always exist.</summary>
    public static T Instance => Active!;

    protected override void Created()
    {
        if (Active is { } first && first != this)
        {
            App.Log.Error($"Multiple singletons found for script {Node.Name}");
            Node.Destroy();
            return;
        }
        instance = (T)this;
    }
}
