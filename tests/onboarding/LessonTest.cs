using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>A test in which a player follows the helper.</summary>
public abstract class LessonTest(Start start, params string[] settings) : StationTest(start, settings)
{
    protected static SimulationOnboarding Lessons => The.Lessons;
    protected static string Lesson => Lessons.Guidance.Presentation.Title;
    protected static string Tutorial => Lessons.Current?.StepId ?? "none";

    protected void FollowUntil(Func<bool> done, double seconds = 300) =>
        Assert.True(new Newcomer(Player).FollowUntil(done, seconds), $"Stuck in {Lessons.Current?.StepId} at \"{Lesson}\".");

    protected void FollowTo(string lesson) => FollowUntil(() => Lesson == lesson);
}
