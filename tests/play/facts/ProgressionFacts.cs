namespace Tollaven.Play;

sealed class ProgressionFacts : IFacts
{
    public Fact[] All =>
    [
        new("xp", _ => The.Stars.exp),
        new("clock", _ => The.Day.DebugClock),
        new("served", _ => DayNightCycle.AllServiceDone),
        new("jobs", _ => string.Join(", ", Waiting.All([]).Where(each => each.Job != null).Select(each => each.Job!.Value.Warning))),
        new("phase", _ => The.Day.dayPart),
    ];
}
