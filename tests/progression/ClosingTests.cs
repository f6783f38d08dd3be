using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>The end of the day on a station that has everything, with a full team.</summary>
public sealed class ClosingTests() : StationTest(Start.Grown)
{
    [Fact]
    public void WithStaffTheDayCanEndSoonAfterClosingTime()
    {
        for (var day = 1; day <= 3; day++)
        {
            MarketArea.FillShelves();
            Shortcuts.FillTanks();
            Assert.True(Until(() => The.Day.dayPart == DayNightCycle.DayParts.End, 130));
            Assert.True(DayStatistics.Today.Customers > 15);
            Player.Tap("N");
            Player.Wait(0.2);
            Assert.Equal("Your team is still serving customers. Wait for them to end the day.", The.Toasts.Shown);
            Assert.True(Until(() => The.Day.JobsDone, 30), $"Still waiting: {Facts.Read(Player, "customers")}");
            Player.SleepOneNight();
        }
    }

    bool Until(Func<bool> happened, double seconds) => Player.Until(() =>
    {
        if (Window != "")
            Player.Tap("Escape");
        return happened();
    }, seconds);
}
