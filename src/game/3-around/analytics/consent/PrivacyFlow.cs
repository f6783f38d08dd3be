using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Decides what may be shared and when adverts may start. The player's answer on the privacy card only counts for the telemetry
/// partner. Adverts and the social network depend on the consent service. The station stays covered until the card is answered, but
/// doesn't wait for the consent service.
/// </summary>
public sealed class PrivacyFlow : Singleton<PrivacyFlow>
{
    const double StartupNetworkWait = 10, AdsRetryWait = 30;

    readonly PartnerCollection partner = new();
    /// <summary>
    /// True if the partner was already allowed to collect data when the player opened the card. It may continue until they save another
    /// choice.
    /// </summary>
    bool retainVeltrixWhileEditing;
    Action? startAds;
    bool mediationStarted;
    double adsRetryAt;
    bool startupSettled;
    double startupWaitUntil;
    /// <summary>
    /// True if the last request was successful and the screen has been free since then. On a phone, the system would ask about tracking at
    /// this point.
    /// </summary>
    bool trackingRequestCompleted;

    /// <summary>Raised when something has changed that the card or one of the gates below depends on.</summary>
    public static Signal Changed { get; } = Game.Signal();

    /// <summary>The privacy policy from the settings file, or else the page that comes with the game.</summary>
    public static string PolicyUrl => Services.Settings.PrivacyPolicy is { Length: > 0 } address
        ? address
        : new Uri(Path.Combine(AppContext.BaseDirectory, "assets", "privacy.html")).AbsoluteUri;

    public PrivacyState State { get; } = new(Game.Store, Services.Settings.Partner);
    public ConsentRequests Requests { get; private set; } = null!;
    /// <summary>True while the card has to be shown.</summary>
    public bool NeedsScreen { get; private set; }
    /// <summary>True if the card shows the options with the switch, false if it shows the notice.</summary>
    public bool ShowOptions { get; private set; }

    // gates

    public static bool SceneActivationAllowed => Active is null or { State.Generation: >= 1, NeedsScreen: false };
    /// <summary>True once all questions of the startup are answered, or have taken too long.</summary>
    public static bool StartupSettled => Active?.EvaluateStartup() ?? true;
    public static bool ReadyForPrompts => StationOpening.CoverShown || !StationOpening.HasBooted;
    public static bool PermissionPromptVisible => Active is { Requests.NativeFormVisible: true };
    public static bool CanRequestAds => Active is { Requests.CanRequestAds: true };
    public static bool CanLoadAds => CanRequestAds && The.Privacy.NativePresentationReady;
    public static bool CanShowAds => CanLoadAds && StartupSettled;
    public static bool AdsStarted => Active is { mediationStarted: true };

    static bool HasPartner => Services.Settings.Partner != "";
    static bool OtherPromptVisible => Services.PermissionPrompt.Any;
    double Now => App.Real.Now;
    bool IsAttended => App.HasFocus && !App.IsPaused;
    bool NativePresentationReady =>
        !NeedsScreen && !Requests.NativeFormVisible && !OtherPromptVisible && !Adverts.Fullscreen.Any && IsAttended &&
        ReadyForPrompts;

    protected override void Created()
    {
        base.Created();
        Requests = Add(new ConsentRequests(State, () => NativePresentationReady, Settle));
        partner.Allow(false);
    }

    protected override void Enabled()
    {
        App.FocusChanged.Add(OnAttention);
        App.PauseChanged.Add(OnAttention);
    }

    protected override void Disabled()
    {
        App.FocusChanged.Remove(OnAttention);
        App.PauseChanged.Remove(OnAttention);
    }

    protected override void Started()
    {
        startupWaitUntil = Requests.PromptsExpected ? Now + StartupNetworkWait : 0;
        NeedsScreen = HasPartner && !State.HasCurrentChoice;
        Requests.Refresh();
    }

    protected override void Update()
    {
        TryResolveTracking();
        TryStartAds();
        partner.KeepSession();
    }

    // Changing between notice and options closes the card and opens another one. In LateUpdate this happens within the same frame, so the
    // player sees no gap.
    protected override void LateUpdate()
    {
        if (NeedsScreen && StationPrivacyCard.Shown == null && App.HasFocus && ReadyForPrompts)
            ShowCard();
    }

    void OnAttention(bool _)
    {
        Requests.InvalidateNativeCanRequestAds();
        TryStartAds();
        Changed.Raise();
    }

    // the card

    /// <summary>Shows the player's choices again, so that they can change them.</summary>
    public void OpenSettings()
    {
        if (State.Busy || OtherPromptVisible)
            return;
        if (!HasPartner && State.NotRequired && !Requests.PrivacyOptionsRequired)
        {
            SimulationGameComponents.Active?.notificationManager.OpenNotification("Nothing you do here leaves your computer.", 4);
            return;
        }
        retainVeltrixWhileEditing = Services.Partner.CollectionAllowed;
        NeedsScreen = ShowOptions = HasPartner;
        Requests.Refresh(settings: true);
    }

    /// <summary>Shows the card as on the very first launch, even if there is no partner.</summary>
    public void ShowNotice()
    {
        (NeedsScreen, ShowOptions) = (true, false);
        Settle();
    }

    public void ManageOptions() => SwitchCard(options: true);
    public void BackToNotice() => SwitchCard(options: false);

    void SwitchCard(bool options)
    {
        ShowOptions = options;
        Changed.Raise();
    }

    public void Save(bool accepted)
    {
        if (!NeedsScreen)
            return;
        State.Save(accepted);
        ContinuePlaying();
    }

    /// <summary>Closes the card without changing the choice.</summary>
    public void ContinuePlaying()
    {
        NeedsScreen = retainVeltrixWhileEditing = false;
        Settle();
    }

    void ShowCard()
    {
        try
        {
            Scene.Add(new StationPrivacyCard(this)).Open();
        }
        catch (Exception problem)
        {
            // Even if the card can't be shown, the player must get into the game.
            App.Log.Error("[Privacy] Could not display the privacy card: " + problem.Message);
            ContinuePlaying();
        }
    }

    // applying the answers

    void Settle()
    {
        trackingRequestCompleted &= !State.Busy;
        retainVeltrixWhileEditing &= State.Busy || State.ConsentSdkResolved && NeedsScreen;
        partner.Allow(retainVeltrixWhileEditing || State.CanRunVeltrix && !NeedsScreen);
        TryResolveTracking();
        TryStartAds();
        Changed.Raise();
    }

    /// <summary>Sets the action that starts the advert service. It is called once, as soon as adverts may be loaded.</summary>
    public static void RegisterAds(Action start)
    {
        if (Active is not { mediationStarted: false } flow)
            return;
        flow.startAds = start;
        flow.TryStartAds();
    }

    void TryStartAds()
    {
        if (mediationStarted || startAds == null || Now < adsRetryAt || !CanLoadAds)
            return;
        mediationStarted = true;
        App.Log.Info("[Privacy] Consent resolved; initializing advertising.");
        if (Services.Try(startAds, out var problem))
            return;
        (mediationStarted, adsRetryAt) = (false, Now + AdsRetryWait);
        App.Log.Error("[Privacy] Advertising initialization failed: " + problem.Message);
    }

    void TryResolveTracking()
    {
        if (trackingRequestCompleted || !State.ConsentSdkResolved || !NativePresentationReady)
            return;
        trackingRequestCompleted = true;
        Changed.Raise();
    }

    bool EvaluateStartup()
    {
        if (startupSettled)
            return true;
        if (State.Generation == 0 || NeedsScreen || Requests.HasForm)
            return false;
        if (State.Busy ? Now < startupWaitUntil : State.ConsentSdkResolved && !trackingRequestCompleted)
            return false;
        App.Log.Info(FormattableString.Invariant($"[Privacy] Startup dialogs settled after {Now:0.00}s."));
        return startupSettled = true;
    }
}
