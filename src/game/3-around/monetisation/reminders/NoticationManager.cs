using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Asks once, in a quiet moment, whether the player wants reminders. If they agree, they are reminded after a day without playing, and
/// when the rent boxes of all their shops are full.
/// </summary>
public sealed class NoticationManager(IReminderService service) : Singleton<NoticationManager>
{
    public const string PermissionAskedKey = "Notifications.PermissionAsked.v1";

    const string FirstOpenKey = "FirstOpenGameDay"; // the game only saves this day, but doesn't use it
    const float LaunchSettleSeconds = 0.35f, PumpSettleSeconds = 1.5f, PumpCheckSeconds = 0.5f;
    const float Patience = 120; // seconds to wait for an answer
    const float ShortestRentWait = 300;

    bool isAsking, isLaunching = true;

    /// <summary>
    /// False while the question is open or about to appear. The station stays covered meanwhile, but it doesn't wait for an absent player.
    /// </summary>
    public static bool StartupSettled => Active is not ({ isAsking: true } or { isLaunching: true, IsTimeToAsk: true });

    bool MayAsk => !isAsking && App.Store.Get(PermissionAskedKey, 0) == 0 && Permission == ReminderPermission.NotRequested;
    bool HasPermission => Permission == ReminderPermission.Allowed;
    bool MaySchedule => !isAsking && HasPermission;
    bool IsAttending => App.HasFocus && !App.IsPaused && !PrivacyFlow.PermissionPromptVisible;
    bool IsTimeToAsk => MayAsk && PrivacyFlow.StartupSettled && PrivacyFlow.ReadyForPrompts && IsAttending;

    bool IsQuiet =>
        SimulationOnboarding.Active is { GuidanceStage: < 0 } && IsAttending && StationLimitedOffers.QuietForPopup;

    /// <summary>The service's answer, or Denied if the service throws.</summary>
    ReminderPermission Permission
    {
        get
        {
            var permission = ReminderPermission.Denied;
            Try(() => permission = service.Permission);
            return permission;
        }
    }

    protected override void Created()
    {
        base.Created();
        Services.PermissionPrompt.While(() => isAsking);
    }

    protected override void Started()
    {
        if (App.Store.Get(FirstOpenKey, 0) == 0)
        {
            App.Store.Set(FirstOpenKey, App.Calendar.Local.DayOfYear);
            StationPreferenceBatch.Save();
        }
        Returned();
        Run(AskAtLaunch());
        Run(AskAfterSecondPump());
    }

    protected override void Enabled()
    {
        Loc.Changed.Add(ScheduleReminder);
        App.PauseChanged.Add(PauseChanged);
        App.Quitting.Add(Quitting);
    }

    protected override void Disabled()
    {
        Loc.Changed.Remove(ScheduleReminder);
        App.PauseChanged.Remove(PauseChanged);
        App.Quitting.Remove(Quitting);
    }

    /// <summary>Asks the player at once, unless they have been asked before.</summary>
    public void Ask(string occasion)
    {
        if (MayAsk)
            Run(RequestPermission(occasion));
    }

    // This only asks while the station is still covered. After that, the story or the day has already begun.
    IEnumerator<Wait> AskAtLaunch()
    {
        using var launch = new Hold(() => isLaunching = false);
        for (var settled = 0f; settled < LaunchSettleSeconds; settled = IsTimeToAsk ? settled + App.Real.Delta : 0)
        {
            yield return Wait.Frame;
            if (!MayAsk || SimulationSceneComponents.Active != null)
                yield break;
        }
        Ask("launch");
    }

    IEnumerator<Wait> AskAfterSecondPump()
    {
        while (MayAsk && !(StationOpening.StationReady && EquipmentLessons.SecondPumpPlaced))
            yield return Wait.Seconds(PumpCheckSeconds);
        for (var settled = 0f; MayAsk && settled < PumpSettleSeconds; settled = IsQuiet ? settled + App.Real.Delta : 0)
            yield return Wait.Frame;
        Ask("second_pump");
    }

    IEnumerator<Wait> RequestPermission(string occasion)
    {
        isAsking = true;
        App.Store.Set(PermissionAskedKey, 1); // saved first, so that a player who quits instead of answering isn't asked again
        StationPreferenceBatch.Save();
        GameplayTracking.Event("notification_prompt_shown", occasion);
        Try(service.RequestPermission);
        PrivacyFlow.Changed.Raise();

        var deadline = App.Real.Now + Patience;
        yield return Wait.Until(() => Permission != ReminderPermission.RequestPending || App.Real.Now > deadline);

        GameplayTracking.Event("notification_permission", HasPermission ? "granted" : "denied");
        isAsking = false;
        PrivacyFlow.Changed.Raise();
        ScheduleReminder();
    }

    void PauseChanged(bool paused)
    {
        if (paused)
            Left();
        else
            Returned();
    }

    void Quitting()
    {
        if (!App.IsPaused)
            Left();
    }

    void Left()
    {
        ScheduleReminder();
        ScheduleRentReady();
    }

    void Returned()
    {
        Try(service.CancelAll);
        ScheduleReminder();
    }

    void ScheduleReminder()
    {
        if (MaySchedule)
            Send(Reminder.Return(App.Calendar.Local, App.Random("reminders").Pick(Reminder.Messages)));
    }

    void ScheduleRentReady()
    {
        if (MaySchedule && ShopRenovation.SecondsUntilAllRentBoxesFull is >= ShortestRentWait and var seconds)
            Send(Reminder.Rent(App.Calendar.Local.AddSeconds(seconds)));
    }

    void Send(Reminder reminder) => Try(() => service.Send(reminder));

    void Try(Action call)
    {
        if (!Services.Try(call, out var problem))
            App.Log.Warning($"[Notifications] Operation skipped: {problem.Message}");
    }
}
