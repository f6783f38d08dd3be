using Tollaven.Engine;

namespace Tollaven;

/// <summary>The running game, for those who have no node to ask: rules, balances and saves.</summary>
public static class Game
{
    static readonly List<Signal> signals = [];

    public static App App { get; private set; } = null!;
    public static Store Store => App.Store;
    public static Log Log => App.Log;
    /// <summary>What lives as long as the game, whichever scene is open.</summary>
    public static Scene Lasting { get; private set; } = null!;

    /// <summary>For news that belong to no one object. Every start of the game begins without listeners.</summary>
    public static Signal Signal()
    {
        signals.Add(new());
        return signals[^1];
    }

    /// <summary>The first thing of every start.</summary>
    internal static void MoveInto(App app)
    {
        App = app;
        signals.ForEach(signal => signal.Clear());
        Lasting = app.World.Add(new Scene("Lasting"));
        Lasting.Open();
    }
}
