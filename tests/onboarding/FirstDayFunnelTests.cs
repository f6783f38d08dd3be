using System.Text.Json;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class FirstDayFunnelTests() : FirstDayTest("event_log = on")
{
    [Fact]
    public void EachStepIsReportedOnceAndInOrderDespitePowerCuts()
    {
        var steps = Lessons.tutorials.Select(step => "Onboarding_" + step.StepId).ToList();
        foreach (var step in (int[])[2, 7, 16, 20])
        {
            FollowUntil(() => Lessons.CurrentTutorialIndex >= step);
            Player.LosePower();
        }
        FollowUntil(() => The.Day.day == 2, 900);
        Player.LosePower().Wait(5);

        var funnel = File.ReadLines(Path.Combine(Player.Data, EventFile.Name))
            .Select(line => JsonDocument.Parse(line).RootElement.GetProperty("name").GetString()!).Where(EventFacts.IsFunnelStep).ToList();
        string[] expected =
        [
            "Complete:Onboarding_FirstOpen", "Start:Onboarding_Loading", "Start:Day_1", "Start:Onboarding",
            .. steps.SelectMany(step => (string[])["Start:" + step, "Complete:" + step]),
            "Complete:Onboarding", "Start:Onboarding_EndDay", "Complete:Day_1", "Complete:Onboarding_EndDay", "Start:Day_2",
        ];
        Assert.Equal(expected, funnel.Where(expected.Contains));
        Assert.Distinct(funnel);
    }
}
