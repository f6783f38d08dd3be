/*
 * Decides when the story runs, in which order its parts follow and what is undone afterwards.
 * Attach, the view's Resumed signal and GoOnAt lead to Begin, which starts Tell as a single
 * routine; Tell picks its entry by the saved state and by whether the player is inside. Parts that
 * can't go on yield Defer, which stops that routine, and Cleanup gives back controls, guidance and
 * view. Update then offers the badge as long as something is left to tell.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The story of the first visit: the casino's owner comes over, invites the player, walks him to his door and treats him to three
/// spins. A run begins from the saved state. However it ends, the player gets everything back, and a badge offers the rest.
/// </summary>
public sealed partial class CasinoIntroCoordinator(CasinoIntroPresentation view, CasinoMeetingPlace meetingPlace)
    : Singleton<CasinoIntroCoordinator>
{
    const string Cutscene = "casino_intro";
    const double Patience = 0.2; // between two looks at whether it can go on

    readonly CasinoIntroControls controls = new();
    CasinoGuidePath guide = null!;
    Routine? story;
    Hold? musicDuck;
    /// <summary>
    /// Attached means that this session may tell the story or offer the badge; presenting, that a
    /// run has taken the player over, which doors, machines and the clock ask about.
    /// </summary>
    bool attached, presenting;

    public CasinoIntroPresentation View => view;
    /// <summary>
    /// Null as soon as the actor's node is gone, even if nobody cleared it, so it has to be asked
    /// again after every wait.
    /// </summary>
    public CasinoHostActor? Host { get => field.Alive(); private set; }

    bool IsRunning => story is { IsDone: false };
    static bool HasSomethingToTell => HasReachedIntro && !HasCompleted;

    protected override void Created()
    {
        base.Created();
        Node.Clock = App.Real;
        The.Day.HoldTimerWhile(static () => PausesStationClock);
        Add(controls);
        guide = CasinoGuidePath.Create(Node);
        view.Dialogue.SpeakingChanged.Add(SpeakingChanged);
        view.Resumed.Add(Begin);
    }

    protected override void Started() => Attach();

    /// <summary>Starts the story where it stands, if there is one to tell and the first day is over.</summary>
    public void Attach()
    {
        // Also set back to false, for instance after a jump to Complete, and then neither run nor
        // badge appears.
        attached = !InvitationHeld.Any && HasSomethingToTell;
        if (attached)
            Begin();
    }

    /// <summary>For developers: breaks off what runs, and goes on from another state.</summary>
    public void JumpTo(StoryState state)
    {
        // Stopped first, because Begin does nothing while a run is going.
        story?.Stop();
        SaveState(state);
        Attach();
    }

    void Begin()
    {
        if (IsRunning || !HasSomethingToTell)
            return;
        SaveDeferred(false);
        view.HideAll();
        story = Run(Tell());
    }

    protected override void Update()
    {
        if (attached && !IsRunning && HasSomethingToTell && CasinoIntroControls.PlayerIsIdle)
            view.ShowBadge();
        else
            view.HideBadge();
    }

    IEnumerator<Wait> Tell()
    {
        using var suspension = UIComponents.WordTaken.Take();
        // Nothing is presented during this wait, so doors and machines stay open to him. A machine
        // from GoOnAt skips it: he already sits there.
        while (machine == null && !CasinoIntroControls.ReadyForStory)
            yield return Wait.Seconds(Patience);

        presenting = true;
        Deeds.Tell(new CutsceneBegan(Cutscene));
        using var banner = Adverts.BannerHidden.Take();
        Deeds.Tell(new ScreenOpened("casino_neighbour_story"));
        PlayerView.Push(this, "casino_neighbour_story");
        try
        {
            Begins("Invitation");
            CasinoWelcomeSpins.RecoverPendingReward();
            // Invitation takes the whole way. Accepted or Playing fetches him only if he is
            // outside, and inside goes straight to the spins. Leaving has just the way out; if he
            // is outside already, that ends at once and saves Complete.
            if (State != StoryState.Leaving)
            {
                if (!PlayerVisit.IsInside || State == StoryState.Invitation)
                    yield return Wait.For(FetchPlayer());
                yield return Wait.For(Welcome());
            }
            yield return Wait.For(GuideCasinoExit());
        }
        finally
        {
            // Cleanup touches nodes and the HUD, so it is left out while the scene itself is
            // closing.
            if (!Scene.IsClosing)
                Cleanup();
        }
    }

    IEnumerator<Wait> FetchPlayer()
    {
        yield return Wait.For(MeetHost());
        yield return Wait.For(controls.AimAt(Host!.ConversationLookPoint));
        yield return Wait.For(State == StoryState.Invitation ? Invite() : InviteAgain());
        view.HideAll();
        // MeetHost ended with the controls captured, so both branches must give them back;
        // WalkToCasino does so itself.
        if (PlayerVisit.IsInside)
            controls.RestoreControls(restoreAim: true);
        else
            yield return Wait.For(WalkToCasino());
        DestroyHost();
    }

    /// <summary>The player accepts by the button, or by a tap on the card itself.</summary>
    IEnumerator<Wait> Invite()
    {
        var (answered, invitationTaken) = (false, false);
        Host!.OfferInvitation(() => invitationTaken = true);
        view.ShowLine(CasinoIntroLines.Gift, () => answered = true);
        // Also ends when the owner vanishes, or the run would wait for an answer to nobody.
        yield return Wait.Until(() => answered || invitationTaken || Host == null);
        if (Host == null)
            yield return Defer("owner_unloaded");
        // After an answer by the button the card is still in his hand, so it is taken here.
        if (!invitationTaken)
            Host!.TakeInvitation();
        view.Dialogue.Hide();
        CasinoDialogue.PlayGiftCue();
        // One batch for the chips and the state that says he has them, so that they are written
        // together.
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
        view.ShowChoice(CasinoWelcomeSpins.CompletedSpins == 0 ? CasinoIntroLines.GiftWaits : CasinoIntroLines.GiftIsSaved,
            () => answered = true);
        yield return Wait.Until(() => answered);
    }

    IEnumerator<Wait> Line(CasinoIntroLines.Line line)
    {
        var answered = false;
        view.ShowLine(line, () => answered = true);
        yield return Wait.Until(() => answered);
        view.Dialogue.Hide();
    }

    /// <summary>To be yielded: the run never comes back from it. The saved state stays as it is.</summary>
    Wait Defer(string reason)
    {
        // Flag and reason go out before the stop. A machine closed after the first spin leaves
        // Playing saved, and the badge or GoOnAt takes it up from there.
        SaveDeferred(true);
        Deeds.Tell(new CasinoStoryDeferred(reason));
        story!.Stop();
        return Wait.Frame;
    }

    /// <summary>
    /// Serves a run broken off at any point as well as a finished one, so each step has to bear
    /// that its part never began.
    /// </summary>
    void Cleanup()
    {
        Deeds.Tell(new CutsceneOver(Cutscene, Skipped: !HasCompleted));
        UnbindWelcome();
        DestroyHost();
        controls.RestoreControls(restoreAim: true);
        HideGuidance();
        view.HideAll();
        (enteringCasino, presenting) = (false, false);
        PlayerView.Close(this);
    }

    void DestroyHost()
    {
        // The walk is stopped while Host can still be reached; afterwards there would be no actor
        // to cancel it on.
        StopHostMovement();
        Host?.Node.Destroy();
        Host = null;
    }

    static void PointAt(Node? target, bool inCasino = false, bool question = false) =>
        The.Hud.itemPointer.SetItemTransformForTutorials(target, hideDistance: 0, inCasino, question);

    void HideGuidance()
    {
        PointAt(null);
        guide.Hide();
        view.HideHint();
    }

    void SpeakingChanged(bool speaking)
    {
        Host?.SetSpeaking(speaking);
        // The old hold goes first, so there is never more than one: a second start of speech
        // replaces it, and silence simply lets the music return.
        musicDuck?.Dispose();
        if (speaking && CasinoDialogue.VoiceEnabled)
            musicDuck = SoundManager.Instance?.DuckMusic();
    }

    static void Begins(string chapter) => Deeds.Tell(new CasinoChapterTold(chapter, Begins: true));
    static void Ends(string chapter) => Deeds.Tell(new CasinoChapterTold(chapter, Begins: false));
}
