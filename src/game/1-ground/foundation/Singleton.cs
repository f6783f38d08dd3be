using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A component of which the game has one. A second one removes itself, with its whole node.
/// What always exists at the station is reached through <see cref="The"/>, and what may not exist through its own <see cref="Active"/>.
/// </summary>
public abstract class Singleton<T> : Component where T : Singleton<T>
{
    static T? instance;

    /// <summary>Null as long as there is none: before it is bought, and for most of them before the station stands.</summary>
    public static T? Active => instance.Alive();
    /// <summary>Only for <see cref="The"/>, which vouches for it.</summary>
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
