using Tollaven.Engine;

namespace Tollaven;

/// <summary>Asks whether the game may send reminders. Closing the window counts as no.</summary>
sealed class ReminderQuestion : StationWindow
{
    public ReminderQuestion(Action<bool> answered) : base("notification_permission", Reminder.ChannelName, new(900, 520), 0.62f)
    {
        var allowed = false;
        Level = CanvasLevels.Covers; // above the loading screen, because it may appear at launch
        Content.Add(new IconView("Calendar") { Grow = 1 });
        Content.Add(new Label(Reminder.ChannelDescription, StationUITheme.Text(TextRole.Body, size: 36) with { Wrap = true, Lines = 2 })
        {
            Height = 96,
        });
        var answers = Content.Add(new Row { Height = 96, Gap = 18 });
        answers.Add(new StationButton("NO, THANKS", Style.Secondary, Close) { Grow = 1, Key = "say no" });
        answers.Add(new StationButton("REMIND ME", Style.Buy, Allow) { Grow = 1, Key = "say yes" });
        Closed.Add(() =>
        {
            answered(allowed);
            allowed = false;
        });

        void Allow()
        {
            allowed = true;
            Close();
        }
    }
}
