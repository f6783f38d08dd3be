namespace Tollaven;

/// <summary>The saved progress of the story of the first visit.</summary>
public static class CasinoIntro
{
    public const string StateKey = "CasinoIntro.Story.v1";
    /// <summary>True if the last run of the story was interrupted. The game only writes it and never reads it.</summary>
    public const string DeferredKey = "CasinoIntro.Deferred.v1";

    /// <summary>Saved as a number, so the order must not change.</summary>
    public enum StoryState { Unavailable, Invitation, Accepted, Playing, Complete, Leaving }

    public static StoryState State
    {
        get => (StoryState)Game.Store.Get(StateKey, 0);
        set => Game.Store.Set(StateKey, (int)value);
    }

    /// <summary>True once the owner may come to invite the player. From then on, the casino is open and the HUD shows the chips.</summary>
    public static bool HasReachedIntro => State > StoryState.Unavailable;
    public static bool HasCompleted => State == StoryState.Complete;

    /// <summary>Call it after the first day's lessons and the free minute that follows them.</summary>
    public static void ScheduleInvitation()
    {
        if (HasReachedIntro)
            return;
        State = StoryState.Invitation;
        Game.Store.Set(DeferredKey, false);
    }

    /// <summary>Skips the rest of the story. The player still gets all chips and cash that they would have got from it.</summary>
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
