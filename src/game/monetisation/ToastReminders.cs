using Tollaven.Engine;

namespace Tollaven;

/// <summary>Speaks up while the game runs. Nothing of it stays behind on the player's machine.</summary>
public sealed class ToastReminders : Component, IReminderService
{
    readonly Dictionary<string, (DateTime Utc, string Text)> due = [];

    public void Remind(string matter, DateTime utc, string text) => due[matter] = (utc, text);
    public void Forget(string matter) => due.Remove(matter);

    protected override void Started() => Node.Every(1, Look);

    void Look()
    {
        var now = App.Calendar.Utc;
        foreach (var (matter, (utc, text)) in due)
        {
            if (utc > now || SimulationGameComponents.Instance is not { } game)
                continue;
            due.Remove(matter);
            game.notificationManager.OpenNotification(text, 4);
        }
    }
}
