using Tollaven.Play;

namespace Tollaven.Tests;

/// <summary>A test at a high level, before any lesson about a business.</summary>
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

    /// <summary>Follows the helper and returns all titles in their order. Calls <paramref name="atEach"/> for each new title.</summary>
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
