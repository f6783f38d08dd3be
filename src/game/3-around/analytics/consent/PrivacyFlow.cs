using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Decides what may be shared and when adverts may begin. The player's answer on the card switches the partner, and him alone;
/// adverts and social events follow the consent service. The station waits behind its cover only for the card.
/// </summary>
public sealed class PrivacyFlow : Singleton<PrivacyFlow>
{
    const double StartupNetworkWait = 10, AdsRetryWait = 30;

    readonly PartnerCollection partner = new();
    /// <summary>The partner was allowed to collect when the card was opened, and goes on until the player has decided otherwise.</summary>
    bool retainVeltrixWhileEditing;
    Action? startAds;
    bool mediationStarted;
    double adsRetryAt;
    bool startupSettled;
    double startupWaitUntil;
    /// <summary>The last request is resolved and the screen has been free since. A phone would ask about tracking here.</summary>
    bool trackingRequestCompleted;

    /// <summary>Something changed that a gate or the card depends on.</summary>
    public static Signal Changed { get; } = Game.Signal();

    /// <summary>The page of whoever ships the game, or else the one beside the program.</summary>
    public static string PolicyUrl => Services.Settings.PrivacyPolicy is { Length: > 0 } address
        ? address
        : new Uri(Path.Combine(AppContext.BaseDirectory, "assets", "privacy.html")).AbsoluteUri;

    public PrivacyState State { get; } = new(Game.Store, Services.Settings.Partner);
    public ConsentRequests Requests { get; private set; } = null!;
    /// <summary>The card must be shown.</summary>
    public bool NeedsScreen { get; private set; }
    /// <summary>The card is shown with its switch, not with its notice.</summary>
    public bool ShowOptions { get; private set; }

    // gates

    public static bool SceneActivationAllowed => Active is null or { State.Generation: >= 1, NeedsScreen: false };
    /// <summary>All that had to be asked at the start is answered, or is waited for no longer.</summary>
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

    // Late, so that a card that was turned in this frame leaves no gap.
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

    /// <summary>The player wants to look at his choices again.</summary>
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

    /// <summary>Shows the card as at the very first launch, also when there is no partner.</summary>
    public void ShowNotice()
    {
        (NeedsScreen, ShowOptions) = (true, false);
        Settle();
    }

    public void ManageOptions() => TurnCard(options: true);
    public void BackToNotice() => TurnCard(options: false);

    void TurnCard(bool options)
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

    /// <summary>Closes the card; the choice stays as it was.</summary>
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
            // A card that can't be built must not hold the station back.
            App.Log.Error("[Privacy] Could not display the privacy card: " + problem.Message);
            ContinuePlaying();
        }
    }

    // what follows from the answers

    void Settle()
    {
        trackingRequestCompleted &= !State.Busy;
        retainVeltrixWhileEditing &= State.Busy || State.ConsentSdkResolved && NeedsScreen;
        partner.Allow(retainVeltrixWhileEditing || State.CanRunVeltrix && !NeedsScreen);
        TryResolveTracking();
        TryStartAds();
        Changed.Raise();
    }

    /// <summary>The start of the ad service: it runs once, as soon as adverts may be loaded.</summary>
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
