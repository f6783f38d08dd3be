namespace Tollaven;

/// <summary>Used with the built-in adverts. They collect no data about the player, so there is nothing to ask.</summary>
public sealed class NothingToAsk : IConsentService
{
    public ConsentStatus Status => ConsentStatus.NotRequired;
    public bool PrivacyOptionsRequired => false;
    public bool CanRequestAds => true;
    public bool IsReachable => true;

    public void RequestUpdate(Action<ConsentError?> answered) => Game.App.Post(() => answered(null));
    public void LoadForm(Action<IConsentForm?, ConsentError?> loaded) => loaded(null, null);
    public void ShowPrivacyOptions(Action<ConsentError?> dismissed) => dismissed(null);
}
