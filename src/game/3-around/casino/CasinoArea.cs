using Tollaven.Engine;

namespace Tollaven;

/// <summary>The casino next door.</summary>
public sealed class CasinoArea : Area
{
    public override KeyBinding[] Keys =>
    [
        new(CasinoIntroPresentation.ResumeKey, "C"),
        new(CasinoDialogue.ContinueKey, "Space", "E", "Return", "Pad A") { In = CasinoDialogue.Window },
    ];

    public override DebugOption[] DebugOptions =>
    [
        new("Casino", "story")
        {
            Value = () => (int)CasinoIntro.State,
            SetNumber = state => CasinoIntroCoordinator.Active?.JumpTo((CasinoIntro.StoryState)state),
        },
        new("Casino", "casino")
        {
            Title = "Travel: in, out",
            Value = () => CasinoSceneTravel.Whereabouts,
            Set = way => CasinoSceneTravel.Travel(exit: way == "out"),
        },
        new("Casino", "casino_look")
        {
            Title = "Transition: entrance, curtain",
            Value = () => CasinoTransitionView.ShowsCurtain ? "curtain" : "entrance",
            Set = look => CasinoTransitionView.ShowsCurtain = look == "curtain",
        },
    ];

    public override void Reset()
    {
        PlayerVisit.Reset();
        CasinoTransitionView.ShowsCurtain = false;
        CasinoAudio.Reset();
    }

    public override void Start(Scene lasting)
    {
        GameTaskManager.StationTasksHeld.While(static () => !CasinoIntro.HasCompleted);
        lasting.Run(PayInterruptedRounds());
    }

    // Pays rounds that a crash interrupted as soon as the station opens, not only at the player's next visit to the casino.
    static IEnumerator<Wait> PayInterruptedRounds()
    {
        yield return Wait.Until(static () =>
            StationOpening.StationReady && SimulationGameComponents.Active?.moneyManager.Alive() != null);
        var cash = The.Cash.currencyAmount;
        CasinoWelcomeSpins.RecoverPendingReward();
        RouletteJournal.Settle();
        BlackjackJournal.Recover();
        var won = The.Cash.currencyAmount - cash;
        yield return Wait.Until(static () => StationOpening.IsOver);
        if (won > 0)
        {
            The.Toasts.OpenNotification($"Your unfinished casino round paid {CasinoCashPayout.FormatCash(won)}.", 6,
                NotificationKind.Success);
        }
    }

    public override void SkipLessons(Store store) =>
        store.Set(CasinoIntro.StateKey, (int)CasinoIntro.StoryState.Complete);
}
