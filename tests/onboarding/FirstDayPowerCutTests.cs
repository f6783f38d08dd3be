using Xunit;

namespace Tollaven.Tests;

public sealed class FirstDayPowerCutTests : FirstDayTest
{
    [Fact]
    public void ThePlayerKeepsTheirStepWhenThePowerFailsAtEveryInstruction()
    {
        HashSet<(int, string)> seen = [];
        while (The.Day.day == 1)
        {
            FollowUntil(() => The.Day.day == 2 || Lesson != "" && seen.Add((Lessons.CurrentTutorialIndex, Lesson)));
            var step = Lessons.CurrentTutorialIndex;
            Player.LosePower();
            Assert.Equal(step, Lessons.CurrentTutorialIndex, (before, after) => after - before is 0 or 1);
        }
        Assert.True(StationEndDayOnboarding.HasCompleted);
    }
}
