using System.Numerics;
using Tollaven.Engine;
using static Tollaven.CasinoIntro;

namespace Tollaven;

/// <summary>The three free spins, and what the owner says after each of them.</summary>
sealed class CasinoIntroWelcome(CasinoIntroStage stage)
{
    const string WelcomeMachineName = "Revaz";
    const double SpeechDelay = 0.35; // seconds
    const double LockTime = 1; // seconds

    Hold? machineGlow;
    /// <summary>The spin that the owner still has to comment on. Null if there is none.</summary>
    int? finishedRound;

    /// <summary>The machine for the spins. Set it before <see cref="Play"/> if the player already sits at one.</summary>
    public SlotMachineUI? Machine { get; set; }

    /// <summary>Ends when all three spins have been played and paid.</summary>
    public IEnumerator<Wait> Play()
    {
        SaveState(StoryState.Playing);
        Begins("Visit");
        var isSeated = Machine != null;
        Machine ??= FindWelcomeMachine();
        if (Machine == null)
            yield return stage.Defer("machine_unavailable");
        if (!CasinoWelcomeSpins.BeginWelcome(Machine!.Controller))
            yield return stage.Defer("welcome_unavailable");
        CasinoWelcomeSpins.RoundStarted.Add(OnRoundStarted);
        CasinoWelcomeSpins.RoundCompleted.Add(OnRoundCompleted);
        finishedRound = null;
        if (isSeated)
            CasinoWelcomeSpins.SetInputReady(true);
        else if (!CasinoWelcomeSpins.IsComplete)
            yield return Wait.For(IntroduceMachine(Machine.Owner));

        var hadOpenedMachine = false;
        while (!CasinoWelcomeSpins.IsComplete || Machine.Alive() is { Controller.IsBusy: true } || finishedRound != null)
        {
            if (!PlayerVisit.IsInside)
                yield return stage.Defer("left_casino");
            if (Machine.Alive() == null)
                yield return stage.Defer("machine_unloaded");
            if (Machine.IsOpen && !hadOpenedMachine)
            {
                hadOpenedMachine = true;
                machineGlow?.Dispose();
                stage.HideGuidance();
                Ends("Visit");
            }
            if (finishedRound is { } round)
            {
                finishedRound = null;
                yield return Wait.Seconds(SpeechDelay);
                yield return Wait.For(Say(CasinoIntroLines.AfterSpin[round]));
                CasinoWelcomeSpins.SetInputReady(true);
            }
            else if (hadOpenedMachine && !Machine.IsOpen)
                yield return stage.Defer("closed_machine");
            else
                yield return Wait.Frame;
        }
        SaveState(StoryState.Leaving);
        // The key that closes the owner's last line also spins. One press too many must not bet the player's own chips.
        yield return Wait.Seconds(LockTime);
        Unbind();
    }

    IEnumerator<Wait> IntroduceMachine(SlotMachineInteractable cabinet)
    {
        stage.Controls.CaptureControls();
        yield return Wait.Seconds(SpeechDelay);
        yield return Wait.For(Say(CasinoIntroLines.Casino));
        yield return Wait.For(stage.Controls.AimAt(cabinet.Node.WorldPosition + Vector3.UnitY * 1.15f));
        stage.Controls.RestoreControls(restoreAim: false);
        machineGlow = cabinet.Highlight();
        stage.PointAt(cabinet.Node.FindDeep("Name"), inCasino: true);
        stage.View.ShowHint(CasinoIntroLines.ToTheMachine);
        stage.Trail.Show(The.Player.player, The.Player.playerCamera, cabinet.Node.WorldPosition, reach: false);
        CasinoWelcomeSpins.SetInputReady(true);
    }

    /// <summary>Finds the machine that is named for the spins, or else the nearest one that is not reserved for guests.</summary>
    static SlotMachineUI? FindWelcomeMachine() => Place.Current!.Scene.InChildren<SlotMachineUI>()
        .Where(machine => !CasinoCrowd.IsNpcOnly(machine.Node))
        .MinBy(machine => (!machine.Node.Name.Contains(WelcomeMachineName), Vector3.Distance(machine.Node.WorldPosition, The.Player.Feet)));

    IEnumerator<Wait> Say(CasinoIntroLines.Line line)
    {
        var answered = false;
        stage.View.ShowLine(line, () => answered = true);
        yield return Wait.Until(() => answered);
        stage.View.Dialogue.Hide();
    }

    static void OnRoundStarted(int round) => Begins($"Spin{round + 1}");

    void OnRoundCompleted((int Round, float Payout) spin)
    {
        CasinoWelcomeSpins.SetInputReady(false);
        finishedRound = spin.Round;
        Ends($"Spin{spin.Round + 1}");
    }

    public void Unbind()
    {
        CasinoWelcomeSpins.RoundStarted.Remove(OnRoundStarted);
        CasinoWelcomeSpins.RoundCompleted.Remove(OnRoundCompleted);
        CasinoWelcomeSpins.EndWelcome();
        machineGlow?.Dispose();
        Machine = null;
    }
}
