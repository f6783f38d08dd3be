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

    /// <summary>Everything that must be fresh before the first scene, in this order. The boot scene is the last step.</summary>
    public static void Start(App app)
    {
        App = app;
        signals.ForEach(signal => signal.Clear());
        BootGame.ResetStartup();
        BootGame.FilterReleaseLogs();
        StationSimulationTime.Reset();
        StationGround.Reset();
        StationPreferenceBatch.Reset();
        StationPreferenceFlusher.Reset();
        OnboardingModalScope.ResetScopes();
        StationOnboardingFlow.ResetStatics();
        CasinoSceneTravel.ResetStatics();
        KeyBindings.Install(app.Input);
        Loc.Init();
        Catalogue.LoadSalePrices();
        DeviceQualityTier.ApplyQualityLevel();

        Lasting = app.World.Add(new Scene("Lasting"));
        Lasting.Open();
        Lasting.Add(SoundManager.Make(app));
        Services.Start();
        Lasting.Add(new Node(nameof(EscapeKey))).Add(new EscapeKey());
        Lasting.Add(new Node(nameof(FullScreenKey))).Add(new FullScreenKey());
        Lasting.Add(new Node(nameof(AdaptiveFrameBudget))).Add(new AdaptiveFrameBudget());
#if !SHIPPED
        DebugPanel.Install();
#endif
        BootScene.Open(app);
    }

    /// <summary>As if the player had left and come back. In between nothing lives, so that saved games can be changed.</summary>
    public static void Restart(Action? between = null) => App.Post(() =>
    {
        while (App.World.Scenes.Count > 0)
            App.World.Scenes[^1].Close();
        between?.Invoke();
        Start(App);
    });
}
