using Tollaven.Engine;

namespace Tollaven;

/// <summary>Keeps the station waiting behind its cover until the player has answered what he must be asked.</summary>
public sealed class PrivacyFlow(IConsentService service) : Singleton<PrivacyFlow>
{
    /// <summary>The page of whoever ships the game, or else the one beside the program.</summary>
    public static string PolicyUrl => Services.Settings.PrivacyPolicy is { Length: > 0 } address
        ? address
        : new Uri(Path.Combine(AppContext.BaseDirectory, "assets", "privacy.html")).AbsoluteUri;

    bool decided, allowsAds;

    public static Signal Changed { get; } = Game.Signal();

    public static bool SceneActivationAllowed => Instance?.decided ?? true;
    public static bool CanShowAds => Instance?.allowsAds ?? true;

    protected override void Created()
    {
        base.Created();
        if (Instance == this)
            service.Ask(Decide);
    }

    public void OpenSettings() => service.OpenOptions(Decide);

    void Decide(bool adsAllowed)
    {
        (decided, allowsAds) = (true, adsAllowed);
        Changed.Raise();
    }
}
