namespace Tollaven;

// One request to the consent service: its answer, its form if it has one, and another try when it fails.
public sealed partial class PrivacyFlow
{
    const double ConsentNetworkTimeout = 30, FirstRetryWait = 30;

    readonly Backoff retry = new(FirstRetryWait);
    string pendingOperation = "";
    double deadline;
    /// <summary>A form of the service that waits for the screen.</summary>
    Action? presentPendingForm;

    public string? Error { get; private set; }
    public bool PrivacyOptionsRequired { get; private set; }
    public bool NativeFormVisible { get; private set; }

    static IConsentService Service => Services.Consent;

    /// <summary>Asks the service anew. A card that is open stays open.</summary>
    public void Refresh(bool settings = false)
    {
        if (State.Busy)
            return;
        App.Log.Info("[Privacy] Requesting consent information" + (Error == null ? "" : " (retry)"));
        var ticket = State.Begin();
        (Error, trackingRequestCompleted) = (null, false);
        (pendingOperation, deadline) = ("consent information", Now + ConsentNetworkTimeout);
        Settle();
        Step(ticket, () => Service.RequestUpdate(error => Step(ticket, () => OnInformation(ticket, settings, error))));
    }

    void FollowRequest()
    {
        if (State.Busy && Now >= deadline)
            Finish(State.Generation, pendingOperation + " timed out");
        if (presentPendingForm is { } present && NativePresentationReady)
        {
            (presentPendingForm, NativeFormVisible) = (null, true);
            Step(State.Generation, present);
        }
        if (Error != null && retry.IsOver && !OtherPromptVisible && IsAttended && Ask(static () => Service.IsReachable))
            Refresh();
    }

    void OnInformation(int ticket, bool settings, ConsentError? error)
    {
        if (error != null)
            Finish(ticket, $"Code {error.Code}: {error.Message}");
        else if (settings && Service.PrivacyOptionsRequired)
            QueueNativeForm(() => Service.ShowPrivacyOptions(failure => Finish(ticket, failure?.Message)));
        else if (Service.Status == ConsentStatus.Required)
        {
            pendingOperation = "consent form download";
            Service.LoadForm((form, failure) => OnForm(ticket, form, failure));
        }
        else
            Finish(ticket, null);
    }

    void OnForm(int ticket, IConsentForm? form, ConsentError? error)
    {
        if (!IsCurrent(ticket) || form == null || error != null)
        {
            Finish(ticket, error?.Message ?? "Form unavailable");
            form?.Dispose();
            return;
        }
        QueueNativeForm(() => form.Show(failure =>
        {
            Finish(ticket, failure?.Message);
            form.Dispose();
        }));
    }

    // Waiting for the screen and for the player never times out.
    void QueueNativeForm(Action present) => (presentPendingForm, deadline) = (present, double.PositiveInfinity);

    void Finish(int ticket, string? error)
    {
        InvalidateNativeCanRequestAds();
        if (!IsCurrent(ticket))
            return;
        (presentPendingForm, NativeFormVisible) = (null, false);
        var status = Ask(() => Service.Status);
        State.Complete(error == null && status is ConsentStatus.NotRequired or ConsentStatus.Obtained, status == ConsentStatus.NotRequired);
        adsEligible = State.ConsentSdkResolved && Ask(() => Service.CanRequestAds);
        if (State.ConsentSdkResolved)
        {
            PrivacyOptionsRequired = Ask(() => Service.PrivacyOptionsRequired);
            retry.Reset();
            App.Log.Info($"[Privacy] Consent update completed; advertising eligible={adsEligible}");
        }
        else
        {
            Error = "Privacy information could not be updated. Ads and gameplay analytics stay off until it can be retried.";
            retry.Fail();
            App.Log.Warning($"[Privacy] ConsentSdk: {error ?? "Unresolved consent"}; retry scheduled.");
        }
        Settle();
    }

    bool IsCurrent(int ticket) => !IsDestroyed && State.IsCurrent(ticket);

    /// <summary>Takes a step of the request: none when that is over already, and the last when the service throws.</summary>
    void Step(int ticket, Action step)
    {
        try
        {
            if (IsCurrent(ticket))
                step();
        }
        catch (Exception problem)
        {
            Finish(ticket, problem.Message);
        }
    }

    /// <summary>A service that throws has allowed nothing.</summary>
    static T Ask<T>(Func<T> question, T otherwise = default) where T : struct
    {
        try
        {
            return question();
        }
        catch (Exception)
        {
            return otherwise;
        }
    }
}
