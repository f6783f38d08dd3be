using Tollaven.Engine;

namespace Tollaven;

/// <summary>Opens if players want to leave while the game can't be saved. It says what they would lose.</summary>
public sealed class UnsavedWindow : StationWindow
{
    readonly Label loss;

    public UnsavedWindow() : base("unsaved", "NOT SAVED", new(1000, 520), 0.66f)
    {
        Level = CanvasLevels.Covers; // players can leave from anywhere
        var text = StationUITheme.Text(TextRole.Body, size: 34) with { Wrap = true, Lines = 2 };
        loss = Content.Add(new Label("", text) { Grow = 1 });
        Content.Add(new Label("Your progress can't be saved. Is the disk full, or the game's folder read-only?", text) { Grow = 1 });
        var answers = Content.Add(new Row { Height = 96, Gap = 18 });
        answers.Add(new StationButton("LEAVE ANYWAY", Style.Close, LeaveAnyway) { Grow = 1, Key = "leave anyway" });
        answers.Add(new StationButton("BACK", Style.Buy, Close) { Grow = 1, Key = "confirm" });
    }

    public void Ask(DateTime unsavedSince)
    {
        loss.Text = $"If you leave now, you'll lose everything since {unsavedSince.Hour:00}:{unsavedSince.Minute:00}.";
        Open();
    }

    static void LeaveAnyway()
    {
        SaveQueue.Patience = TimeSpan.FromSeconds(5);
        Game.App.Quit();
    }
}
