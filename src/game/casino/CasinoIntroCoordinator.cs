namespace Tollaven;

/// <summary>How far the story with the casino's owner has come.</summary>
public static class CasinoIntroCoordinator
{
    public const string StateKey = "CasinoIntro.Story.v1";

    /// <summary>Saved by number.</summary>
    public enum StoryState { Unavailable, Invitation, Accepted, Playing, Complete, Leaving }

    public static bool HasCompleted => Game.Store.Get(StateKey, 0) == (int)StoryState.Complete;
}
