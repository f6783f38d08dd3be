using Tollaven.Engine;

namespace Tollaven;

// How far the story has come, and what the rest of the game asks while it runs.
public sealed partial class CasinoIntroCoordinator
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

    /// <summary>The player is not to be fetched yet.</summary>
    public static readonly Holds InvitationHeld = Game.Holds();

    /// <summary>The invitation is on its way, at least: the door opens and the chips show.</summary>
    public static bool HasReachedIntro => State > StoryState.Unavailable;
    public static bool HasCompleted => State == StoryState.Complete;
    /// <summary>The owner has not led the player in yet.</summary>
    static bool HostStillAhead => State < StoryState.Playing;

    /// <summary>The owner has the word: nothing else asks for the player meanwhile.</summary>
    public static bool IsPresenting => Instance is { presenting: true };

    /// <summary>The day waits while he is the owner's guest, but not while the owner is still looking for him.</summary>
    public static bool PausesStationClock =>
        Instance is { presenting: true } run && (run.controls.AreCaptured || run.enteringCasino || run.machine != null);

    public static bool AllowsMachine(SlotMachineInteractable cabinet) =>
        !IsPresenting || !PlayerVisit.IsInside || State == StoryState.Leaving || Instance!.machine.Alive()?.Owner == cabinet;

    public static bool AllowsDoorInteraction(CasinoDoor door) =>
        !IsPresenting || PlayerVisit.IsInside || door.IsExit || Instance!.enteringCasino;

    /// <summary>The first time, the owner leads him in; and nobody strolls out before his three spins.</summary>
    public static bool AllowsWalkIn(CasinoDoor door) => AllowsDoorInteraction(door)
        && (door.IsExit ? !IsPresenting || State == StoryState.Leaving : !HostStillAhead || IsPresenting);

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

    static void SaveState(StoryState state)
    {
        State = state;
        StationPreferenceBatch.Save();
    }

    static void SaveDeferred(bool deferred)
    {
        Game.Store.Set(DeferredKey, deferred);
        StationPreferenceBatch.Save();
    }
}
