namespace Tollaven;

public enum ReminderPermission { NotRequested, RequestPending, Allowed, Denied }

/// <summary>Calls the player back to his station.</summary>
public interface IReminderService
{
    ReminderPermission Permission { get; }

    /// <summary>Puts the question to the player. The permission is pending until he has answered.</summary>
    void RequestPermission();
    /// <summary>It takes the place of the one that waits under the same id.</summary>
    void Send(Reminder reminder);
    void CancelAll();
}
