/*
 * Keeps the social network's service in step with the player's consent. Each PrivacyFlow.Changed
 * leads to FollowConsent, which waits for a resolved consent request, then applies the collection
 * setting and activates or initialises the service. A pause only marks that another activation is
 * due, and the next FollowConsent carries it out. AppEventsLog asks CanLog before it sends
 * anything.
 */
namespace Tollaven;

/// <summary>
/// Starts the social network's service once consent allows it, and reports each time the player opens the game or returns to it. Without
/// an app id, the service is never started.
/// </summary>
public sealed class AppEventsManager : Singleton<AppEventsManager>
{
    bool initializing, activationPending = true;
    /// <summary>
    /// Null until a setting has been applied, so the first comparison in ApplyConsent differs for
    /// both true and false.
    /// </summary>
    bool? appliedCollection;

    static bool HasAppId => long.TryParse(Services.Settings.SocialAppId, out var id) && id > 0;
    /// <summary>
    /// Adverts must be allowed in the first place. Beyond that, one of three is enough: no consent
    /// required, GDPR not applying, or consent for this provider.
    /// </summary>
    static bool ConsentAllowsAppEvents => PrivacyFlow.CanRequestAds &&
        (The.Privacy.State.NotRequired || !PrivacyPlatform.GdprApplies || PrivacyPlatform.HasAppEventsConsent);
    public static bool CanLog => Active != null && Services.AppEvents.IsInitialised && ConsentAllowsAppEvents;

    bool CanActivate => activationPending && App.HasFocus && !App.IsPaused && ConsentAllowsAppEvents;

    protected override void Enabled()
    {
        PrivacyFlow.Changed.Add(FollowConsent);
        App.PauseChanged.Add(OnPause);
    }

    protected override void Disabled()
    {
        PrivacyFlow.Changed.Remove(FollowConsent);
        App.PauseChanged.Remove(OnPause);
    }

    void OnPause(bool paused)
    {
        if (paused)
            activationPending = true;
    }

    void FollowConsent()
    {
        if (IsDestroyed || !HasAppId || !The.Privacy.State.ConsentSdkResolved)
            return;
        if (Services.Try(ApplyConsent, out var problem))
            return;
        // Lets a later consent change try to initialise again after an exception.
        initializing = false;
        App.Log.Warning("[AppEvents] Could not apply consent to collection: " + problem.Message);
    }

    void ApplyConsent()
    {
        var (service, allowed) = (Services.AppEvents, ConsentAllowsAppEvents);
        if (allowed != appliedCollection)
            service.SetCollection(allowed);
        // Stored only after SetCollection has returned. If that throws, the old value stays and
        // the next change tries again.
        appliedCollection = allowed;
        if (CanActivate)
            Activate(service);
    }

    void Activate(IAppEventsService service)
    {
        if (service.IsInitialised)
        {
            service.Activate();
            activationPending = false;
        }
        else if (!initializing)
        {
            initializing = true;
            service.Initialise(Services.Settings.SocialAppId, () =>
            {
                initializing = false;
                // Goes back through the whole check instead of activating directly, since consent
                // or focus may have changed during initialisation.
                if (service.IsInitialised)
                    FollowConsent();
            });
        }
    }
}
