using Tollaven.Engine;

namespace Tollaven.Play;

sealed class ScreenFacts : IFacts
{
    public Fact[] All =>
    [
        new("ready", visitor => StationOpening.IsOver) { IsEarly = true },
        new("window", visitor => string.Join(' ', OnboardingModalScope.OpenViews)) { IsEarly = true },
        new("toast", _ => The.Toasts.Shown),
        new("texts", visitor => string.Join(" | ", visitor.Texts())) { IsEarly = true },
        new("misprints", visitor => string.Join(" | ", visitor.Misprints())) { IsEarly = true },
        new("time", visitor => visitor.App.Game.Now) { IsEarly = true },
        new("frame", visitor => visitor.App.Frame) { IsEarly = true },
        new("draws", visitor => visitor.App.Renderer?.Report.Draws ?? 0),
        new("triangles", visitor => visitor.App.Renderer?.Report.Triangles ?? 0),
        new("errors", visitor => string.Join('\n', visitor.Errors)) { IsEarly = true },
    ];
}
