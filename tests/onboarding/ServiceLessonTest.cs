using Tollaven.Play;

namespace Tollaven.Tests;

/// <summary>A station of a high level whose owner has not been shown any business yet.</summary>
public abstract class ServiceLessonTest : LessonTest
{
    protected ServiceLessonTest() : base(Start.Open)
    {
        The.Stars.JumpToLevel(22);
        SetCash(0);
        StationServiceOnboarding.Forget(Player.App.Store);
        Player.App.Store.Save();
        Player.LosePower();
    }

    protected static bool Saved(string flag) => StationServiceOnboarding.Flags.Saved(flag);

    /// <summary>Follows the helper, and calls back whenever he says something new.</summary>
    protected List<string> FollowAndRead(Func<bool> done, Action? atEach = null)
    {
        List<string> read = [];
        while (true)
        {
            FollowUntil(() => done() || Lesson != "" && !read.Contains(Lesson));
            if (done())
                return read;
            read.Add(Lesson);
            atEach?.Invoke();
        }
    }
}
