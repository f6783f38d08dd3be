using Tollaven.Engine;

namespace Tollaven;

/// <summary>Says that a new game has begun because the saved one could not be read, and where the old file is.</summary>
public sealed class LostGameWindow : StationWindow
{
    const string Sorry = "Your saved game could not be read, so a new one has begun. The old file is kept here:";

    public LostGameWindow(string oldFile) : base("lost_game", "NEW GAME", new(1000, 520), 0.66f)
    {
        var body = StationUITheme.Text(TextRole.Body, size: 34) with { Wrap = true, Lines = 3 };
        var path = StationUITheme.Text(TextRole.Body, size: 26) with { Wrap = true, Lines = 3, Marks = false };
        Content.Add(new Label(Sorry, body) { Height = 130 });
        Content.Add(new Element { Grow = 1, Content = { new Label(oldFile, path) { Margin = 14, Verbatim = true } } }.On(Style.Row));
        Content.Add(new StationButton("OK", Style.Buy, Close) { Height = 96, Margin = new(260, 0), TextSize = 44, Key = "confirm" });
    }
}
