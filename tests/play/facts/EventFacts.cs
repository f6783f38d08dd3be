namespace Tollaven.Play;

sealed class EventFacts : IFacts
{
    public Fact[] All =>
    [
        new("events", _ => Services.Reports.Count),
        new("last_event", _ => Services.Reports.Last.LastOrDefault().Name),
        new("stage", _ => JourneyAnalytics.Stage),
        new("journey_phase", _ => JourneyAnalytics.Phase),
        new("playtime", _ => Math.Round(JourneyAnalytics.Playtime)),
    ];
}
