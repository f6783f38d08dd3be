namespace Tollaven;

/// <summary>How far the story of the first visit has come, for saved games and for the reports.</summary>
public static class CasinoIntro
{
    public const string StateKey = "CasinoIntro.Story.v1";
    /// <summary>Only for the record: the last run was broken off.</summary>
    public const string DeferredKey = "CasinoIntro.Deferred.v1";

    /// <summary>Saved by number.</summary>
    public enum StoryState { Unavailable, Invitation, Accepted, Playing, Complete, Leaving }

    public static StoryState State
    {
        get => (StoryState)Game.Store.Get(StateKey, 0);
        set => Game.Store.Set(StateKey, (int)value);
    }

    /// <summary>The invitation is on its way, at least: the door opens and the chips show.</summary>
    public static bool HasReachedIntro => State > StoryState.Unavailable;
    public static bool HasCompleted => State == StoryState.Complete;

    /// <summary>The first day's lessons and the free minute behind them are over.</summary>
    public static void ScheduleInvitation()
    {
        if (HasReachedIntro)
            return;
        State = StoryState.Invitation;
        Game.Store.Set(DeferredKey, false);
    }

    /// <summary>Who skips the story still gets all that it gives.</summary>
    public static void SaveCompleted()
    {
        if (HasCompleted)
            return;
        using var _ = StationPreferenceBatch.Begin();
        CasinoWelcomeSpins.CompleteMissedIntroRewards();
        Game.Store.Set(DeferredKey, false);
        SaveState(StoryState.Complete);
    }

    internal static void SaveState(StoryState state)
    {
        State = state;
        StationPreferenceBatch.Save();
    }

    internal static void SaveDeferred(bool deferred)
    {
        Game.Store.Set(DeferredKey, deferred);
        StationPreferenceBatch.Save();
    }

    internal static void Begins(string chapter) => Deeds.Tell(new CasinoChapterChanged(chapter, Begins: true));
    internal static void Ends(string chapter) => Deeds.Tell(new CasinoChapterChanged(chapter, Begins: false));
}
