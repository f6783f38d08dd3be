namespace Tollaven;

/// <summary>How far the story with the casino's owner has come.</summary>
public sealed partial class CasinoIntroCoordinator : Singleton<CasinoIntroCoordinator>
{
    public const string StateKey = "CasinoIntro.Story.v1";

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
    /// <summary>The owner has not led the player in yet.</summary>
    public static bool HostStillAhead => State < StoryState.Playing;

    /// <summary>The owner has the word: nothing else asks for the player meanwhile.</summary>
    public static bool IsPresenting => Instance is { Presenting: true };

    bool Presenting { get; set; }

    /// <summary>The first day's lessons and the free minute behind them are over.</summary>
    public static void ScheduleInvitation()
    {
        if (!HasReachedIntro)
            State = StoryState.Invitation;
    }
}
