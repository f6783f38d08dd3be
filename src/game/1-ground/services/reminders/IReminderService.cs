namespace Tollaven;

public enum ReminderPermission { NotRequested, RequestPending, Allowed, Denied }

/// <summary>Reminds players to return to the game.</summary>
public interface IReminderService
{
    ReminderPermission Permission { get; }

    /// <summary>Asks the player. The permission is pending until they have answered.</summary>
    void RequestPermission();
    /// <summary>Schedules a reminder. It replaces a waiting one with the same id.</summary>
    void Send(Reminder reminder);
    void CancelAll();
}
