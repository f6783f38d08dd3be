namespace Tollaven.Play;

sealed class ProgressionFacts : IFacts
{
    public Fact[] All =>
    [
        new("xp", _ => The.Stars.exp),
        new("clock", _ => The.Day.DebugClock),
        new("served", _ => DayNightCycle.AllServiceDone),
        new("phase", _ => The.Day.dayPart),
    ];
}
