using Tollaven.Engine;

namespace Tollaven.Play;

sealed class ScreenFacts : IFacts
{
    public Fact[] All =>
    [
        new("ready", visitor => StationOpening.IsOver),
        new("window", visitor => string.Join(' ', OnboardingModalScope.OpenViews)),
        new("toast", _ => The.Toasts.Shown),
        new("texts", visitor => string.Join(" | ", visitor.Texts())),
        new("misprints", visitor => string.Join(" | ", visitor.Misprints())),
        new("time", visitor => visitor.App.Game.Now),
        new("frame", visitor => visitor.App.Frame),
        new("draws", visitor => visitor.App.Renderer?.Report.Draws ?? 0),
        new("triangles", visitor => visitor.App.Renderer?.Report.Triangles ?? 0),
        new("errors", visitor => string.Join('\n', visitor.App.Log.Errors)),
    ];
}
