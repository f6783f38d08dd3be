using Tollaven.Engine;

namespace Tollaven;

/// <summary>A component of which the game has one. A second one removes itself, with its whole node.</summary>
public abstract class Singleton<T> : Component where T : Singleton<T>
{
    static T? instance;

    public static T? Instance => instance.Alive();

    protected override void Created()
    {
        if (Instance is { } first && first != this)
        {
            App.Log.Error($"Multiple singletons found for script {Node.Name}");
            Node.Destroy();
            return;
        }
        instance = (T)this;
    }
}
