/*
 * Plays the consent service inside the game, so that a failed request or a consent form can be
 * tried out. Begin puts a new instance into Services.Consent and refreshes the privacy requests
 * against it. One object is both service and form, so what the player does in the form directly
 * changes the status and ad permission that the service reports.
 */
namespace Tollaven;

/// <summary>A simulated consent service for the developers' panel. It fails once, or has a form to show.</summary>
sealed class SimulatedConsent(bool failing) : IConsentService, IConsentForm
{
    bool failsNext = failing;

    public ConsentStatus Status { get; private set; } = failing ? ConsentStatus.NotRequired : ConsentStatus.Required;
    public bool PrivacyOptionsRequired => Status == ConsentStatus.Obtained;
    public bool CanRequestAds { get; private set; } = failing;
    public bool IsReachable => true;

    public static void Begin(bool failing)
    {
        // While a request is running the service isn't swapped.
        if (The.Privacy.State.Busy)
            return;
        Services.Consent = new SimulatedConsent(failing);
        The.Privacy.Requests.Refresh();
    }

    public void RequestUpdate(Action<ConsentError?> answered)
    {
        var error = failsNext ? new ConsentError(2, "Simulated failure") : null;
        // Cleared before the callback runs, so a new request made from inside the callback already
        // succeeds.
        failsNext = false;
        answered(error);
    }

    public void LoadForm(Action<IConsentForm?, ConsentError?> loaded) => loaded(this, null);
    public void ShowPrivacyOptions(Action<ConsentError?> dismissed) => Show(dismissed);
    public void Dispose() { }

    /// <summary>Shows the form. Closing it counts as a no.</summary>
    public void Show(Action<ConsentError?> dismissed)
    {
        // Permission is withdrawn first, and only Allow restores it, before closing. The status
        // becomes Obtained either way, because the Closed handler sets it.
        CanRequestAds = false;
        var form = Game.Lasting.Add(new StationWindow("consent_form", "CONSENT FORM", new(760, 240), 0.5f)
        {
            Level = CanvasLevels.Privacy,
            Verbatim = true,
        });
        form.Content.Add(new StationButton("ALLOW ADS", Style.Buy, Allow) { Grow = 1, Key = "confirm" });
        form.Closed.Add(() =>
        {
            form.Destroy();
            Status = ConsentStatus.Obtained;
            dismissed(null);
        });
        form.Open();

        void Allow()
        {
            CanRequestAds = true;
            form.Close();
        }
    }
}
