using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Shows reminders as toasts while the game is running. If one falls due while the game is minimised, it appears when the player is back.
/// Only the player's answer is saved.
/// </summary>
public sealed class ToastReminders(bool isOffered) : Component, IReminderService
{
    public const string AnswerKey = "Notifications.Allowed.v1";

    const float Shown = 6;

    readonly List<Reminder> waiting = [];
    Reminder? unread;
    ReminderQuestion? question;

    /// <summary>If false, the permission counts as denied, so that the player is never asked.</summary>
    public bool IsOffered { get; set; } = isOffered;
    public IReadOnlyList<Reminder> Waiting => waiting;

    public ReminderPermission Permission =>
        !IsOffered ? ReminderPermission.Denied
        : question is { IsOpen: true } ? ReminderPermission.RequestPending
        : !App.Store.Has(AnswerKey) ? ReminderPermission.NotRequested
        : App.Store.Get(AnswerKey, false) ? ReminderPermission.Allowed : ReminderPermission.Denied;

    protected override void Started() => Node.Every(1, Look);

    public void RequestPermission() => (question ??= Scene.Add(new ReminderQuestion(Answered))).Open();

    public void Send(Reminder reminder)
    {
        waiting.RemoveAll(other => other.Id == reminder.Id);
        waiting.Add(reminder);
    }

    public void CancelAll() => waiting.Clear();

    void Answered(bool allowed)
    {
        App.Store.Set(AnswerKey, allowed);
        StationPreferenceBatch.Save();
    }

    void Look()
    {
        // Nobody waits for the answer any more, because the player took too long.
        if (!Services.PermissionPrompt.Any)
            question?.Close();
        for (var i = waiting.Count - 1; i >= 0; i--)
        {
            if (waiting[i].At > App.Calendar.Local)
                continue;
            unread = waiting[i];
            waiting.RemoveAt(i);
            App.Log.Info($"[Notifications] {unread.Title}: {unread.Text}");
        }
        if (unread == null || App.IsPaused || SimulationGameComponents.Active is not { } game)
            return;
        game.notificationManager.OpenNotification(unread.Text.English, Shown);
        unread = null;
    }
}
