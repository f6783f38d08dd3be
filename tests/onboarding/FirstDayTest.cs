using Tollaven.Play;

namespace Tollaven.Tests;

/// <summary>A test that begins at the very first launch.</summary>
public abstract class FirstDayTest(params string[] settings) : LessonTest(Start.First, settings)
{
    protected void FollowTo(StationOnboardingStep.Kind step) => FollowUntil(() => FirstDay.Current == step);

    protected void FollowToTheSecondDay() => FollowUntil(() => The.Day.day == 2, 900);
}
