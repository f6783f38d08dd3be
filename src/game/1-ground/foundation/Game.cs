using Tollaven.Engine;

namespace Tollaven;

/// <summary>The running game, for code that has no node, such as rules, balances and saving.</summary>
public static class Game
{
    static readonly List<Action> resets = [];

    public static App App { get; private set; } = null!;
    public static Store Store => App.Store;
    public static Log Log => App.Log;
    /// <summary>Holds everything that lives as long as the game, whichever scene is open.</summary>
    public static Scene Lasting { get; private set; } = null!;

    /// <summary>Makes a signal that belongs to no single object. Every start of the game removes its listeners.</summary>
    public static Signal Signal()
    {
        var signal = new Signal();
        resets.Add(signal.Clear);
        return signal;
    }

    /// <inheritdoc cref="Signal()"/>
    public static Signal<T> Signal<T>()
    {
        var signal = new Signal<T>();
        resets.Add(signal.Clear);
        return signal;
    }

    /// <summary>Makes a list that every start of the game empties.</summary>
    public static List<T> List<T>()
    {
        var list = new List<T>();
        resets.Add(list.Clear);
        return list;
    }

    /// <summary>Makes holds that belong to no single object. Every start of the game ends them.</summary>
    public static Holds Holds()
    {
        var holds = new Holds();
        resets.Add(holds.Forget);
        return holds;
    }

    /// <inheritdoc cref="Holds()"/>
    public static Holds<T> Holds<T>()
    {
        var holds = new Holds<T>();
        resets.Add(holds.Forget);
        return holds;
    }

    /// <summary>Must be called before anything else at every start.</summary>
    internal static void Begin(App app)
    {
        App = app;
        resets.ForEach(reset => reset());
        Lasting = app.World.Add(new Scene("Lasting"));
        Lasting.Open();
    }
}
