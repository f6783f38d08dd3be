using Tollaven.Engine;

namespace Tollaven;

/// <summary>Asks the consent service, shows its form if it has one, and asks again when it fails.</summary>
/// <param name="isScreenFree">Returns true if a form may be shown now.</param>
/// <param name="changed">Called when a request has begun or ended.</param>
public sealed class ConsentRequests(PrivacyState state, Func<bool> isScreenFree, Action changed) : Component
{
    const double ConsentNetworkTimeout = 30, FirstRetryWait = 30, NativeAdsInterval = 1;

    readonly Backoff retry = new(FirstRetryWait);
    string pendingOperation = "";
    double deadline;
    /// <summary>Shows the service's form. Not null while the form waits for a free screen.</summary>
    Action? presentPendingForm;
    bool adsEligible, nativeAdsAllowed;
    double nativeAdsReadAt = double.NegativeInfinity;

    public string? Error { get; private set; }
    public bool PrivacyOptionsRequired { get; private set; }
    public bool NativeFormVisible { get; private set; }
    public bool HasForm => NativeFormVisible || presentPendingForm != null;
    /// <summary>True if the service will probably show a form, judging by the last known status.</summary>
    public bool PromptsExpected => Ask(() => Service.Status is ConsentStatus.Undetermined or ConsentStatus.Required, otherwise: true);
    public bool CanRequestAds => state.ConsentSdkResolved && adsEligible && ServiceAllowsAds();

    static IConsentService Service => Services.Consent;
    double Now => App.Real.Now;
    bool CanRetry =>
        retry.IsOver && !Services.PermissionPrompt.Any && App.HasFocus && !App.IsPaused && Ask(static () => Service.IsReachable);

    protected override void Update()
    {
        if (state.Busy && Now >= deadline)
            Finish(state.Generation, pendingOperation + " timed out");
        if (presentPendingForm is { } present && isScreenFree())
        {
            presentPendingForm = null;
            NativeFormVisible = true;
            Step(state.Generation, present);
        }
        if (Error != null && CanRetry)
            Refresh();
    }

    /// <summary>Asks the service again. This doesn't close the privacy card.</summary>
    /// <param name="settings">The player wants to change their choices, so the service's options are shown if it has any.</param>
    public void Refresh(bool settings = false)
    {
        if (state.Busy)
            return;
        App.Log.Info("[Privacy] Requesting consent information" + (Error == null ? "" : " (retry)"));
        var ticket = state.Begin();
        Error = null;
        pendingOperation = "consent information";
        deadline = Now + ConsentNetworkTimeout;
        changed();
        Step(ticket, () => Service.RequestUpdate(error => Step(ticket, () => OnInformation(ticket, settings, error))));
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

    // There is no timeout while the form waits for a free screen or for the player's answer.
    void QueueNativeForm(Action present)
    {
        presentPendingForm = present;
        deadline = double.PositiveInfinity;
    }

    void Finish(int ticket, string? error)
    {
        InvalidateNativeCanRequestAds();
        if (!IsCurrent(ticket))
            return;
        presentPendingForm = null;
        NativeFormVisible = false;
        var status = Ask(() => Service.Status);
        state.Complete(error == null && status is ConsentStatus.NotRequired or ConsentStatus.Obtained, status == ConsentStatus.NotRequired);
        adsEligible = state.ConsentSdkResolved && Ask(() => Service.CanRequestAds);
        if (state.ConsentSdkResolved)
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
        changed();
    }

    bool IsCurrent(int ticket) => !IsDestroyed && state.IsCurrent(ticket);

    /// <summary>Takes the next step of a request, unless it has ended. If the service throws, the request ends with this step.</summary>
    void Step(int ticket, Action step)
    {
        if (IsCurrent(ticket) && !Services.Try(step, out var problem))
            Finish(ticket, problem.Message);
    }

    // This is called in every frame, but a real service answers slowly. So its answer is kept for a second.
    bool ServiceAllowsAds()
    {
        if (Now - nativeAdsReadAt >= NativeAdsInterval)
        {
            nativeAdsReadAt = Now;
            nativeAdsAllowed = Ask(static () => Service.CanRequestAds);
        }
        return nativeAdsAllowed;
    }

    public void InvalidateNativeCanRequestAds() => nativeAdsReadAt = double.NegativeInfinity;

    /// <summary>
    /// Returns the service's answer, or <paramref name="otherwise"/> if the service throws. The default value never allows anything.
    /// </summary>
    static T Ask<T>(Func<T> question, T otherwise = default) where T : struct
    {
        var answer = otherwise;
        Services.Try(() => answer = question(), out _);
        return answer;
    }
}
