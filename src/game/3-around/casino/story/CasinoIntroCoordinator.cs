using Tollaven.Engine;
using static Tollaven.CasinoIntro;

namespace Tollaven;

/// <summary>
/// The story of the first visit: the casino's owner comes over, invites the player, leads them to the casino and treats them to three
/// spins. Each run begins from the saved state. However it ends, the player gets the controls back, and a badge offers to continue.
/// </summary>
public sealed class CasinoIntroCoordinator : Singleton<CasinoIntroCoordinator>
{
    const string Cutscene = "casino_intro";

    /// <summary>While anybody holds this, the story doesn't begin.</summary>
    public static readonly Holds InvitationHeld = Game.Holds();

    readonly CasinoIntroStage stage;
    readonly CasinoMeetingPlace meetingPlace;
    readonly CasinoIntroDoors doors;
    readonly CasinoIntroWelcome welcome;
    bool attached, presenting;

    public CasinoIntroCoordinator(CasinoIntroPresentation view, CasinoMeetingPlace meetingPlace)
    {
        stage = new(view);
        this.meetingPlace = meetingPlace;
        doors = new(stage);
        welcome = new(stage);
    }

    public CasinoIntroPresentation View => stage.View;
    public CasinoHostActor? Host => stage.Host;

    /// <summary>True while the story is running. Nothing else should ask for the player's attention then.</summary>
    public static bool IsPresenting => Active is { presenting: true };

    /// <summary>True while the player is with the owner or at the three spins, but not while he is still on his way to them.</summary>
    public static bool PausesStationClock => Active is { presenting: true } run
        && (run.stage.Controls.AreCaptured || run.doors.IsEntering || run.welcome.Machine != null);

    public static bool AllowsMachine(SlotMachineInteractable cabinet) => !IsPresenting || !PlayerVisit.IsInside
        || State == StoryState.Leaving || The.Invitation.welcome.Machine.Alive()?.Owner == cabinet;

    public static bool AllowsDoorInteraction(CasinoDoor door) =>
        !IsPresenting || PlayerVisit.IsInside || door.IsExit || The.Invitation.doors.IsEntering;

    /// <summary>
    /// True if the player may walk through the door without pressing a key. Before the first visit, that only works with the owner. During
    /// the three spins, it doesn't work at all, so that nobody leaves by accident.
    /// </summary>
    public static bool AllowsWalkIn(CasinoDoor door) => AllowsDoorInteraction(door)
        && (door.IsExit ? !IsPresenting || State == StoryState.Leaving : State >= StoryState.Playing || IsPresenting);

    static bool IsUnfinished => HasReachedIntro && !HasCompleted;

    protected override void Created()
    {
        base.Created();
        Node.Clock = App.Real;
        The.Day.HoldTimerWhile(static () => PausesStationClock);
        Add(stage);
        View.Resumed.Add(Begin);
    }

    protected override void Started() => Attach();

    /// <summary>Starts the story at the saved state, unless it is complete or held.</summary>
    public void Attach()
    {
        attached = !InvitationHeld.Any && IsUnfinished;
        if (attached)
            Begin();
    }

    /// <summary>For developers. Stops the current run and continues from another state.</summary>
    public void JumpTo(StoryState state)
    {
        stage.Stop();
        SaveState(state);
        Attach();
    }

    /// <summary>Continues an interrupted story at the machine where the player sits down, if there are still spins to play.</summary>
    public void ContinueAt(SlotMachineUI machine)
    {
        if (!attached || stage.IsPlaying || State != StoryState.Playing || CasinoWelcomeSpins.IsComplete)
            return;
        welcome.Machine = machine;
        Begin();
    }

    void Begin()
    {
        if (stage.IsPlaying || !IsUnfinished)
            return;
        SaveDeferred(false);
        View.HideAll();
        stage.Play(RunStory());
    }

    protected override void Update()
    {
        if (attached && !stage.IsPlaying && IsUnfinished && CasinoIntroControls.PlayerIsIdle)
            View.ShowBadge();
        else
            View.HideBadge();
    }

    IEnumerator<Wait> RunStory()
    {
        using var suspension = UIComponents.HelperSilenced.Take();
        while (welcome.Machine == null && !CasinoIntroControls.ReadyForStory)
            yield return Wait.Seconds(CasinoIntroStage.Patience);

        presenting = true;
        Deeds.Tell(new CutsceneBegan(Cutscene));
        using var banner = Adverts.BannerHidden.Take();
        Deeds.Tell(new ScreenOpened("casino_neighbour_story"));
        PlayerView.Push(this, "casino_neighbour_story");
        try
        {
            Begins("Invitation");
            CasinoWelcomeSpins.RecoverPendingReward();
            if (State != StoryState.Leaving)
            {
                if (!PlayerVisit.IsInside || State == StoryState.Invitation)
                    yield return Wait.For(FetchPlayer());
                yield return Wait.For(welcome.Play());
            }
            yield return Wait.For(doors.WalkOut());
        }
        finally
        {
            if (!Scene.IsClosing)
                Cleanup();
        }
    }

    IEnumerator<Wait> FetchPlayer()
    {
        yield return Wait.For(new CasinoIntroMeeting(stage, meetingPlace).MeetHost());
        yield return Wait.For(stage.Controls.AimAt(Host!.ConversationLookPoint));
        yield return Wait.For(State == StoryState.Invitation ? Invite() : InviteAgain());
        View.HideAll();
        if (PlayerVisit.IsInside)
            stage.Controls.RestoreControls(restoreAim: true);
        else
            yield return Wait.For(doors.WalkIn());
        stage.DestroyHost();
    }

    /// <summary>Waits until the player accepts, either with the button or with a click on the card.</summary>
    IEnumerator<Wait> Invite()
    {
        var (answered, invitationTaken) = (false, false);
        Host!.OfferInvitation(() => invitationTaken = true);
        View.ShowLine(CasinoIntroLines.Gift, () => answered = true);
        yield return Wait.Until(() => answered || invitationTaken || Host == null);
        if (Host == null)
            yield return stage.Defer("owner_unloaded");
        if (!invitationTaken)
            Host!.TakeInvitation();
        View.Dialogue.Hide();
        CasinoDialogue.PlayGiftCue();
        using (StationPreferenceBatch.Begin())
        {
            CasinoWelcomeSpins.GrantWelcomeChips();
            SaveState(StoryState.Accepted);
        }
        Ends("Invitation");
    }

    IEnumerator<Wait> InviteAgain()
    {
        var answered = false;
        CasinoWelcomeSpins.GrantWelcomeChips();
        View.ShowChoice(CasinoWelcomeSpins.CompletedSpins == 0 ? CasinoIntroLines.GiftWaits : CasinoIntroLines.GiftIsSaved,
            () => answered = true);
        yield return Wait.Until(() => answered);
    }

    void Cleanup()
    {
        Deeds.Tell(new CutsceneFinished(Cutscene, Skipped: !HasCompleted));
        welcome.Unbind();
        stage.DestroyHost();
        stage.Controls.RestoreControls(restoreAim: true);
        stage.HideGuidance();
        View.HideAll();
        presenting = false;
        PlayerView.Close(this);
    }
}
