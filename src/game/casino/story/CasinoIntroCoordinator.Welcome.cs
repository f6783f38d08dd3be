/*
 * Runs the welcome spins from finding a machine to saving that the player may leave. Welcome
 * subscribes to the rounds and loops once a frame; OnRoundCompleted locks the input and leaves the
 * round in finishedRound, and the loop speaks the line for it and unlocks the input again. The
 * machine field also tells the rest of the class that a visit is under way, and UnbindWelcome
 * clears it at the end.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

// The three spins at the welcome machine, and the owner's word after each.
public sealed partial class CasinoIntroCoordinator
{
    const string WelcomeMachineName = "Revaz";
    const double Breath = 0.35; // before he speaks

    SlotMachineUI? machine;
    Hold? machineGlow;
    /// <summary>The spin that he has not yet spoken of.</summary>
    int? finishedRound;

    /// <summary>Whoever got up too early and sits down again, at any machine, plays on right there.</summary>
    public void GoOnAt(SlotMachineUI chosen)
    {
        // With these conditions met Begin does start a run. The machine is set before it, because
        // Tell then skips its wait for a ready player and Welcome skips the introduction.
        if (!attached || IsRunning || State != StoryState.Playing || CasinoWelcomeSpins.IsComplete)
            return;
        machine = chosen;
        Begin();
    }

    /// <summary>The player's three spins. Ends when all are played and paid.</summary>
    IEnumerator<Wait> Welcome()
    {
        SaveState(StoryState.Playing);
        Begins("Visit");
        var isSeated = machine != null;
        // The search sorts by name first, then by distance, since false comes before true: a
        // machine with the name 20 away beats another 3 away. It gives null if guests keep them
        // all.
        machine ??= FindWelcomeMachine();
        if (machine == null)
            yield return Defer("machine_unavailable");
        if (!CasinoWelcomeSpins.BeginWelcome(machine!.Controller))
            yield return Defer("welcome_unavailable");
        CasinoWelcomeSpins.RoundStarted.Add(OnRoundStarted);
        CasinoWelcomeSpins.RoundCompleted.Add(OnRoundCompleted);
        finishedRound = null;
        if (isSeated)
            CasinoWelcomeSpins.SetInputReady(true);
        else if (!CasinoWelcomeSpins.IsComplete)
            yield return Wait.For(IntroduceMachine(machine.Owner));

        var hadOpenedMachine = false;
        // Completed spins alone do not end this: after the third, finishedRound is 2 until its
        // line is spoken, and a busy machine is waited for as well.
        while (!CasinoWelcomeSpins.IsComplete || machine.Alive() is { Controller.IsBusy: true } || finishedRound != null)
        {
            if (!PlayerVisit.IsInside)
                yield return Defer("left_casino");
            if (machine.Alive() == null)
                yield return Defer("machine_unloaded");
            // Until he has opened the machine once, a closed one is no reason to defer.
            if (machine.IsOpen && !hadOpenedMachine)
            {
                hadOpenedMachine = true;
                machineGlow?.Dispose();
                HideGuidance();
                Ends("Visit");
            }
            // Comes before the look at a closed machine, so whoever gets up after a spin still
            // hears the line for it.
            if (finishedRound is { } round)
            {
                finishedRound = null;
                yield return Wait.Seconds(Breath);
                yield return Wait.For(Line(CasinoIntroLines.AfterSpin[round]));
                CasinoWelcomeSpins.SetInputReady(true);
            }
            else if (hadOpenedMachine && !machine.IsOpen)
                yield return Defer("closed_machine");
            else
                yield return Wait.Frame;
        }
        // From this state on a new run goes straight to the way out, and AllowsMachine lets him
        // play anywhere.
        SaveState(StoryState.Leaving);
        UnbindWelcome();
    }

    IEnumerator<Wait> IntroduceMachine(SlotMachineInteractable cabinet)
    {
        controls.CaptureControls();
        yield return Wait.Seconds(Breath);
        yield return Wait.For(Line(CasinoIntroLines.Casino));
        yield return Wait.For(controls.AimAt(cabinet.Node.WorldPosition + Vector3.UnitY * 1.15f));
        controls.RestoreControls(restoreAim: false);
        machineGlow = cabinet.Highlight();
        PointAt(cabinet.Node.FindDeep("Name"), inCasino: true);
        view.ShowHint(CasinoIntroLines.ToTheMachine);
        guide.Show(The.Player.player, The.Player.playerCamera, cabinet.Node.WorldPosition, reach: false);
        CasinoWelcomeSpins.SetInputReady(true);
    }

    /// <summary>The machine that is named for the spins, or else the nearest that no guest keeps to himself.</summary>
    static SlotMachineUI? FindWelcomeMachine() => Place.Current!.Scene.InChildren<SlotMachineUI>()
        .Where(machine => !CasinoCrowd.IsNpcOnly(machine.Node))
        .MinBy(machine => (!machine.Node.Name.Contains(WelcomeMachineName), Vector3.Distance(machine.Node.WorldPosition, Feet)));

    static void OnRoundStarted(int round) => Begins($"Spin{round + 1}");

    /// <summary>
    /// Rounds count from 0, their chapters from 1: round 0 ends "Spin1". The input stays locked
    /// until the loop has had its answer.
    /// </summary>
    void OnRoundCompleted((int Round, float Payout) spin)
    {
        CasinoWelcomeSpins.SetInputReady(false);
        finishedRound = spin.Round;
        Ends($"Spin{spin.Round + 1}");
    }

    /// <summary>
    /// Called at the end of Welcome and again by Cleanup, also for runs that never reached a
    /// machine. With machine cleared, it no longer holds the station's clock.
    /// </summary>
    void UnbindWelcome()
    {
        CasinoWelcomeSpins.RoundStarted.Remove(OnRoundStarted);
        CasinoWelcomeSpins.RoundCompleted.Remove(OnRoundCompleted);
        CasinoWelcomeSpins.EndWelcome();
        machineGlow?.Dispose();
        machine = null;
    }
}
