using Tollaven.Engine;

namespace Tollaven;

/// <summary>The window that asks for a rating.</summary>
sealed class RateUsWindow : StationWindow
{
    public const string View = "rate_us";

    public RateUsWindow(Action rate) : base(View, "RATE US", new(900, 560), 0.66f)
    {
        var row = Content.Add(new Row { Grow = 1, Gap = 10, Along = 0.5f });
        row.Add(new JuicyReviewStars([.. Enumerable.Range(0, 5).Select(_ => row.Add(new IconView("Star") { Size = new(136) }))]));
        Content.Add(new Label("Enjoying your station?", StationUITheme.Text(TextRole.Title, size: 50)) { Height = 66 });
        Content.Add(new Label("Your review helps us grow.", StationUITheme.Text(TextRole.Body, size: 34)) { Height = 64 });
        var answers = Content.Add(new Row { Height = 96, Gap = 18 });
        answers.Add(new StationButton("MAYBE LATER", Style.Secondary, Close) { Grow = 1, Key = "say no" });
        answers.Add(new StationButton("RATE US", Style.Buy, rate) { Grow = 1, Key = "say yes" });
        Closed.Add(Vibrations.Light);
    }
}
