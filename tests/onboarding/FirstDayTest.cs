using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>A test with somebody who follows the helper, from the very first launch unless it says otherwise.</summary>
public abstract class FirstDayTest(Start start = Start.First) : StationTest(start)
{
    protected static SimulationOnboarding Lessons => SimulationOnboarding.Instance!;
    protected static string Lesson => Lessons.Guidance.Presentation.Title;

    protected void FollowUntil(Func<bool> done, double seconds = 300) =>
        Assert.True(new Newcomer(Player).FollowUntil(done, seconds), $"Stuck in {Lessons.Current?.StepId} at \"{Lesson}\".");

    protected void FollowTo(StationOnboardingStep.Kind step) => FollowUntil(() => StationOnboardingFlow.Current == step);

    protected void FollowTo(string lesson) => FollowUntil(() => Lesson == lesson);

    protected void FollowToTheSecondDay() => FollowUntil(() => The.Day.day == 2, 900);
}
