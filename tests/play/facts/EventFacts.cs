namespace Tollaven.Play;

public sealed class EventFacts : IFacts
{
    public Fact[] All =>
    [
        new("events", _ => Services.Reports.Count),
        new("funnel", _ => string.Join(' ', Services.Reports.Last.Select(report => report.Name).Where(IsFunnelStep))),
        new("stage", _ => JourneyAnalytics.Stage),
        new("journey_phase", _ => JourneyAnalytics.Phase),
        new("playtime", _ => Math.Round(JourneyAnalytics.Playtime)),
    ];

    public static bool IsFunnelStep(string name) => name.Split(':')[0] is "Start" or "Complete" or "Fail";
}
