using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Plays the rounds of one machine. A round is fully decided and saved before it begins. Then its steps are announced one by one, and each
/// part of the win is paid once it has been shown.
/// </summary>
public sealed class SlotMachineController(SlotMachineConfig config) : Component
{
    public enum State { Idle, Spinning, Evaluating, Presenting, HoldAndWin }

    /// <summary>Seconds from <see cref="OnSpinResult"/> until all five reels have stopped.</summary>
    public const float ReelStopSequenceDuration = 1.85f;

    const double FreeSpinTime = 0.6, RespinTime = 0.7;

    readonly JackpotLadder jackpotLadder = new(config, persistent: true);
    readonly CasinoTaskRound taskProgress = new();
    SlotPaidRound? paidRound;
    string paidRoundId = "";
    int welcomeRound = -1;
    Routine? playing, presentation;

    /// <summary>For developers: the symbols of the next paid spin. Null for random ones.</summary>
    public string[]? forcedSymbolIds;

    // In the order in which a round raises them. The jackpots are updated once more before OnHoldAndWinResolved.
    public Signal<SlotGrid> OnSpinResult { get; } = new();
    public Signal<(List<PaylineWin> Wins, float Total, float Bet)> OnPaylineWinsEvaluated { get; } = new();
    public Signal OnJackpotPoolsUpdated { get; } = new();
    public Signal<SlotGrid> OnHoldAndWinTriggered { get; } = new();
    public Signal<SlotPaidRound.Respin> OnHoldAndWinRespinStep { get; } = new();
    public Signal<HoldAndWinResult> OnHoldAndWinResolved { get; } = new();

    public SlotMachineConfig Config => config;
    /// <summary>The machine's name in the reports.</summary>
    public string MachineId => config.jackpotSaveId == "" ? "pirate_slot" : config.jackpotSaveId;
    public State CurrentState { get; private set; }
    public bool IsBusy => CurrentState != State.Idle;
    public bool IsWelcomeRound => welcomeRound >= 0;

    // A player who leaves in the middle of a round still gets the whole win.
    protected override void Disabled()
    {
        if (!IsBusy)
            return;
        playing?.Stop();
        FinishRound(completed: false);
    }

    public bool CanSpin(float bet) =>
        IsLive && !IsBusy && bet > 0 && !SlotRoundJournal.HasLiveRound && !SlotRoundJournal.IsUnavailable &&
        (CasinoWelcomeSpins.IsBound(this)
            ? bet <= The.Chips.currencyAmount && CasinoWelcomeSpins.CanSpin(this, bet)
            : bet <= CasinoWelcomeSpins.SpendableChips(The.Chips.currencyAmount));

    public void Spin(float bet)
    {
        if (!CanSpin(bet))
            return;
        CurrentState = State.Spinning;
        if (!(CasinoWelcomeSpins.IsBound(this) ? BeginWelcomeRound() : BeginPaidRound(bet)))
            CurrentState = State.Idle;
    }

    public float GetJackpotAmount(JackpotTier tier, float bet) =>
        paidRound?.Bet == bet ? paidRound.ShownPool(tier) : jackpotLadder.GetAmount(tier, bet);

    /// <summary>
    /// Makes the round wait for an animation. The screen calls this when a step is announced. If the screen closes, the round continues.
    /// </summary>
    public void Await(Routine steps) => presentation = steps;

    bool BeginWelcomeRound()
    {
        if (WelcomeScript.Build(config, CasinoWelcomeSpins.CompletedSpins) is not { } script ||
            !CasinoWelcomeSpins.TryCommitSpin(this, out var round))
            return false;
        welcomeRound = round;
        playing = Run(SpinRoutine(script.Grid, script.Wins, CasinoWelcomeSpins.Bet));
        return true;
    }

    bool BeginPaidRound(float bet)
    {
        var (chips, chance) = (The.Chips, App.Random("slots"));
        var grid = forcedSymbolIds == null ? ReelStripGenerator.Generate(config, chance) : SlotGrid.Of(config, forcedSymbolIds);
        forcedSymbolIds = null;
        var round = new SlotPaidRound(grid, config, bet, jackpotLadder, chance);
        if (!TryJournal(() => paidRoundId = SlotRoundJournal.Commit(chips.currencyAmount, bet, round.TotalWin, round.Pools)))
        {
            chips.Reload(); // the bet may have been taken before the write failed
            return false;
        }

        // From here on the round is saved, so its win is paid even if the game crashes.
        paidRound = round;
        chips.IncreaseCurrencyAndSave(-bet, "slot_spin_" + MachineId);
        taskProgress.Begin(CasinoTaskRound.Game.Slot);
        Deeds.Tell(new CasinoMove(MachineId, bet, "spin"));
        Deeds.Tell(new CasinoRoundBegan(MachineId, bet));
        playing = Run(SpinRoutine(round.Grid, round.Wins, bet));
        return true;
    }

    IEnumerator<Wait> SpinRoutine(SlotGrid grid, List<PaylineWin> wins, float bet)
    {
        yield return Wait.Seconds(FreeSpinTime);
        OnSpinResult.Raise(grid);
        yield return Wait.Seconds(ReelStopSequenceDuration);
        yield return Wait.For(Presented());

        CurrentState = State.Evaluating;
        var total = PaylineEvaluator.Total(wins);
        CurrentState = State.Presenting;
        Deeds.Tell(new CasinoRoundWon(total));
        OnPaylineWinsEvaluated.Raise((wins, total, bet));
        var wasPresented = presentation != null;
        yield return Wait.For(Presented());
        Pay("line", total);
        yield return Wait.Seconds(wasPresented ? 0.15 : wins.Count > 0 ? 1.5 : 0.1);

        if (paidRound is { } round)
        {
            round.ShowGrownPools();
            OnJackpotPoolsUpdated.Raise();
            if (round.Feature is { } feature)
                yield return Wait.For(RunHoldAndWin(round, feature));
        }
        FinishRound(completed: true);
    }

    IEnumerator<Wait> RunHoldAndWin(SlotPaidRound round, HoldAndWinResult result)
    {
        CurrentState = State.HoldAndWin;
        taskProgress.RecordBonus();
        Deeds.Tell(new HoldAndWinBegan(MachineId));
        OnHoldAndWinTriggered.Raise(round.Grid);
        foreach (var respin in round.Respins)
        {
            yield return Wait.Seconds(RespinTime);
            OnHoldAndWinRespinStep.Raise(respin);
        }

        round.ShowFinalPools();
        foreach (var (tier, amount) in result.jackpotsWon)
            Deeds.Tell(new JackpotWon(MachineId, tier, amount));
        OnJackpotPoolsUpdated.Raise();
        Deeds.Tell(new HoldAndWinEnded(MachineId, result.totalFeatureWin));
        OnHoldAndWinResolved.Raise(result);
        yield return Wait.For(Presented());
        Pay("feature", result.totalFeatureWin);
    }

    IEnumerator<Wait> Presented()
    {
        while (presentation is { IsDone: false })
            yield return Wait.Frame;
        presentation = null;
    }

    void Pay(string part, float amount)
    {
        if (IsWelcomeRound)
            CasinoWelcomeSpins.Settle(welcomeRound);
        else if (amount > 0)
        {
            TryJournal(() => SlotRoundJournal.Settle(paidRoundId, amount, part));
            taskProgress.RecordPayout(amount);
        }
    }

    /// <summary>
    /// Pays the rest of the win and ends the round. If the game is closing, the next start pays the rest, because it can tell the player.
    /// </summary>
    void FinishRound(bool completed)
    {
        if (paidRound is { } round)
        {
            if (!App.IsQuitting)
                TryJournal(() => SlotRoundJournal.Finish(paidRoundId));
            taskProgress.RecordPayout(round.TotalWin);
            if (round.Feature != null)
                taskProgress.RecordBonus();
            taskProgress.End();
            Deeds.Tell(new CasinoRoundEnded(completed));
        }
        var welcome = welcomeRound;
        paidRound = null;
        welcomeRound = -1;
        presentation = null;
        CurrentState = State.Idle;
        if (welcome >= 0)
        {
            CasinoWelcomeSpins.Settle(welcome);
            CasinoWelcomeSpins.NotifyPresentationCompleted(welcome);
        }
    }

    /// <summary>
    /// Writes to the journal, and tells the player if that fails. Wins that couldn't be paid are paid at the next start.
    /// </summary>
    bool TryJournal(Action write)
    {
        try
        {
            write();
            return true;
        }
        catch (IOException problem)
        {
            App.Log.Warning(problem.Message);
            The.Toasts.OpenNotification("This spin could not be saved. Restart the game to recover it.", 4);
            return false;
        }
    }
}
