using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The one who hears from the advert service. It is started when consent allows; each kind of advert then asks it for its own, and
/// listens here to what has become of them.
/// </summary>
public sealed class AdMediationManager : Singleton<AdMediationManager>
{
    const string ReviewModeKey = "reviewMode";
    const int MostDoublings = 6;

    bool sdkInitialized;
    /// <summary>Failed loads in a row, of whichever kind.</summary>
    int retryAttempt;

    /// <summary>Held while the player's consent, or a question that he is asked, allows no advert to be loaded.</summary>
    public static Holds LoadsHeld { get; } = Game.Holds();
    /// <summary>The same for showing one.</summary>
    public static Holds ShowsHeld { get; } = Game.Holds();

    /// <summary>The service has started.</summary>
    public static Signal ServiceStarted { get; } = Game.Signal();
    public static Signal<AdNews> News { get; } = Game.Signal<AdNews>();

    public static bool HasStarted => Active is { sdkInitialized: true };
    /// <summary>Set by hand in a saved game: no advert of any kind.</summary>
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

    /// <summary>After 2, 4, 8 … 64 seconds.</summary>
    public void Retry(Delay delay, Action load) => delay.Set(1 << Math.Min(MostDoublings, ++retryAttempt), load);
}
