using Tollaven.Engine;

namespace Tollaven;

/// <summary>Asks players what the game may share, where there is anything to ask.</summary>
public interface IConsentService
{
    /// <summary>Finds out what has to be asked, asks it, and then tells whether ads may be shown.</summary>
    void Ask(Action<bool> answered);
    /// <summary>The player wants to look at his choices again.</summary>
    void OpenOptions(Action<bool> answered);
}

/// <summary>Keeps the station waiting behind its cover until the player has answered what he must be asked.</summary>
public sealed class PrivacyFlow(IConsentService service) : Singleton<PrivacyFlow>
{
    /// <summary>None yet, so there is no button for it.</summary>
    public static readonly string PolicyUrl = "";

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

/// <summary>Nothing the player does leaves his machine, so there is nothing to ask.</summary>
public sealed class NothingToAsk : IConsentService
{
    public void Ask(Action<bool> answered) => answered(true);

    public void OpenOptions(Action<bool> answered)
    {
        SimulationGameComponents.Instance?.notificationManager.OpenNotification("Nothing you do here leaves your computer.", 4);
        answered(true);
    }
}
