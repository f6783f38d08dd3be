using Tollaven.Engine;

namespace Tollaven;

/// <summary>The running game, for those who have no node to ask: rules, balances and saves.</summary>
public static class Game
{
    static readonly List<Action> toForget = [];

    public static App App { get; private set; } = null!;
    public static Store Store => App.Store;
    public static Log Log => App.Log;
    /// <summary>What lives as long as the game, whichever scene is open.</summary>
    public static Scene Lasting { get; private set; } = null!;

    /// <summary>For news that belong to no one object. Every start of the game begins without listeners.</summary>
    public static Signal Signal()
    {
        var signal = new Signal();
        toForget.Add(signal.Clear);
        return signal;
    }

    /// <inheritdoc cref="Signal()"/>
    public static Signal<T> Signal<T>()
    {
        var signal = new Signal<T>();
        toForget.Add(signal.Clear);
        return signal;
    }

    /// <summary>A list that every start of the game begins with empty.</summary>
    public static List<T> List<T>()
    {
        var list = new List<T>();
        toForget.Add(list.Clear);
        return list;
    }

    /// <summary>For what belongs to no one object. Every start of the game begins with nothing held.</summary>
    public static Holds Holds()
    {
        var holds = new Holds();
        toForget.Add(holds.Forget);
        return holds;
    }

    /// <inheritdoc cref="Holds()"/>
    public static Holds<T> Holds<T>()
    {
        var holds = new Holds<T>();
        toForget.Add(holds.Forget);
        return holds;
    }

    /// <summary>The first thing of every start.</summary>
    internal static void MoveInto(App app)
    {
        App = app;
        toForget.ForEach(forget => forget());
        Lasting = app.World.Add(new Scene("Lasting"));
        Lasting.Open();
    }
}
