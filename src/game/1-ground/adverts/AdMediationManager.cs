using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Starts the advert service when consent allows it, and raises its events. Each kind of advert has its own type, which listens to them.
/// </summary>
public sealed class AdMediationManager : Singleton<AdMediationManager>
{
    const string ReviewModeKey = "reviewMode";
    const int MostDoublings = 6;

    bool sdkInitialized;
    /// <summary>Failed loads in a row. All kinds count together.</summary>
    int retryAttempt;

    /// <summary>Held while adverts must not be loaded: consent is missing, or the player is being asked for it.</summary>
    public static Holds LoadsHeld { get; } = Game.Holds();
    /// <summary>Held while adverts must not be shown: the questions at launch are still open, or consent is missing.</summary>
    public static Holds ShowsHeld { get; } = Game.Holds();

    public static Signal ServiceStarted { get; } = Game.Signal();
    public static Signal<AdNews> News { get; } = Game.Signal<AdNews>();

    public static bool HasStarted => Active is { sdkInitialized: true };
    /// <summary>Switches off all adverts. Only set by hand, in a saved game.</summary>
    public static bool ReviewMode => Game.Store.Get(ReviewModeKey, false);

    public void StartService() => Services.Ads.Start(OnStarted, Hear);

    void OnStarted()
    {
        if (sdkInitialized)
            return;
        sdkInitialized = true;
        ServiceStarted.Raise();
    }

    public void Hear(AdNews news)
    {
        if (news is { Kind: AdKind.Rewarded or AdKind.Interstitial, Step: AdStep.Loaded })
            retryAttempt = 0;
        News.Raise(news);
    }

    /// <summary>Loads again after 2, 4, 8 … 64 seconds.</summary>
    public void Retry(Delay delay, Action load) => delay.Set(1 << Math.Min(MostDoublings, ++retryAttempt), load);
}
