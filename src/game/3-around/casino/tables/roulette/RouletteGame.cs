/*
 * Runs a roulette table from the first chip to the payout. The list of bets is the source, and the
 * stake, the amounts per area and the chips on the felt are derived from it by Recount. Spin fixes
 * the number and the payout and saves what is owed before anything moves, then starts Play, which
 * shows the result and settles the journal at the end. While that routine runs, IsBetting is
 * false. ClearFelt resets the bets and everything derived from them together.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The roulette table: takes bets in chips, spins the wheel, and pays wins in cash.</summary>
public sealed class RouletteGame(RouletteWheelRig wheel, RoulettePrint print) : TableGame("roulette")
{
    const double Flight = 0.7;

    static readonly TableFraming
        wheelView = new(new(0.72f, 1.11f, 0.055f), new(0, -1.44f, -1.125f), new(0.72f, 1.14f, 0.055f), new(0.625f, 0.14f, 0.625f), 43),
        closeUpView = new(new(-0.63f, 1.08f, 0.1f), new(0, -1.64f, -1.11f), new(-0.63f, 1.1f, 0.1f), new(0.77f, 0.03f, 0.5f), 43),
        overview = new(new(0, 1.1f, 0), new(0, -2.55f, -2.4f), new(0, 1.16f, 0), new(1.45f, 0.15f, 0.69f), 43);

    /// <param name="Color">The index of the chip's value in <see cref="CasinoChipVisuals.Denominations"/>.</param>
    readonly record struct Bet(RouletteBets.Area Area, int Value, int Color);

    /// <summary>
    /// In the order of placing, which Undo needs to find the last chip.
    /// </summary>
    readonly List<Bet> bets = [];
    /// <summary>
    /// An area without chips has no key, not a zero. Play relies on this when it picks the areas to
    /// light up.
    /// </summary>
    readonly Dictionary<int, int> amounts = [];
    /// <summary>
    /// Has the same keys as amounts. Recount and ClearFelt change both together.
    /// </summary>
    readonly Dictionary<int, RouletteChip> markers = [];
    /// <summary>
    /// The bets of the last spin. Spin copies them, because ClearFelt empties the list that they
    /// come from.
    /// </summary>
    Bet[] previous = [];
    RouletteHUD hud = null!;
    Routine? round;
    /// <summary>
    /// The wheel takes precedence over the close-up in Framing. So closeUp keeps its value during a
    /// spin, and the camera then returns to the view the player had chosen.
    /// </summary>
    bool closeUp, cameraFocusWheel;
    int stake;

    public static Node Make()
    {
        var table = Props.Make("casino/roulette", Layers.Interactable);
        var game = table.Add(new RouletteGame(table.Add(new RouletteWheelRig(table)), table.Add(new RoulettePrint())));
        table.Add(new TableInteractable(game, "Roulette"));
        return table;
    }

    public RoulettePrint Print => print;
    /// <summary>The chips on each area, by the area's Id.</summary>
    public IReadOnlyDictionary<int, int> Totals => amounts;
    public int DenominationIndex { get; private set; } = 2;
    public int SelectedValue => CasinoChipVisuals.Denominations[DenominationIndex];
    public override int Stake => stake;
    /// <summary>
    /// True before the first spin, when round is null, and again once the routine is done.
    /// </summary>
    public override bool IsBetting => round is not { IsDone: false };
    /// <summary>
    /// Needs an empty felt, so repeated bets are never added to others.
    /// </summary>
    public bool CanRepeat => CanBet && Stake == 0 && previous.Length > 0;
    public bool ShowBettingBoard => IsOpen && closeUp && IsBetting && !CameraMoving;
    /// <summary>For the developers' panel: the number on which the next ball lands.</summary>
    public int? NextNumber { get; set; }

    protected override TableFraming Framing => cameraFocusWheel ? wheelView : closeUp ? closeUpView : overview;
    protected override string Welcome => "CHOOSE A CHIP · TAP THE TABLE TO BET // CHOOSE A CHIP · CLICK THE TABLE TO BET";

    protected override TableHUD MakeScreen() => hud = new(this);
    protected override void Reframe() => MoveCamera(Flight);
    protected override void SettleJournal() => RouletteJournal.Settle();

    protected override void Opened()
    {
        wheel.CancelAmbientSpin();
        closeUp = cameraFocusWheel = false;
    }

    public override void BeginAmbientSpin(float duration) => wheel.BeginAmbientSpin(duration);

    public void SelectChip(int index)
    {
        if (!CanBet)
            return;
        DenominationIndex = index;
        Vibrations.Selection();
        Status = $"CHIP {StationCurrencyFormatter.Amount(SelectedValue)} SELECTED";
        Deeds.Tell(new RouletteChipChosen(SelectedValue));
    }

    public void BetOnArea(RouletteBets.Area area)
    {
        // Place comes last in the condition because it takes the chips. It must not run when
        // betting is closed.
        if (!CanBet || !Place([new(area, SelectedValue, DenominationIndex)]))
            return;
        TellStake(SelectedValue, StakeChange.Increase, area.Id);
        Status = $"{area.Label} · {StationCurrencyFormatter.Amount(amounts[area.Id])}";
    }

    public void Repeat()
    {
        if (!CanRepeat || !Place(previous))
            return;
        TellStake(Stake, StakeChange.Repeat);
        Status = "PREVIOUS BETS PLACED";
    }

    /// <summary>
    /// Takes the chips for all the bets at once, or returns false with the felt unchanged. The bets
    /// must be in the list before Recount, which sums the whole list, and the stake is saved only
    /// after Recount has updated it.
    /// </summary>
    bool Place(Bet[] more)
    {
        using var _ = StationPreferenceBatch.Begin();
        if (!TakeChips(more.Sum(bet => bet.Value)))
            return false;
        bets.AddRange(more);
        // Recounts each area once. Reversing makes DistinctBy keep the last bet on an area, so
        // after a 5 and then a 25 on red, a new marker gets the colour of the 25.
        foreach (var bet in Enumerable.Reverse(more).DistinctBy(bet => bet.Area))
            Recount(bet);
        RouletteJournal.SaveStake(Stake);
        return true;
    }

    public void Undo()
    {
        // The pattern also fails on an empty list, so there is nothing to undo then.
        if (!CanBet || bets is not [.., var last])
            return;
        using var _ = StationPreferenceBatch.Begin();
        // The bet must leave the list before Recount, or its chip would still be counted.
        bets.RemoveAt(bets.Count - 1);
        Recount(last);
        RouletteJournal.SaveStake(Stake);
        The.Chips.IncreaseCurrencyAndSave(last.Value, "roulette_refund");
        TellStake(-last.Value, StakeChange.Undo, last.Area.Id);
        Status = "LAST CHIP RETURNED";
    }

    public override void ClearBets()
    {
        if (!CanBet)
            return;
        RouletteJournal.Settle();
        // Read before ClearFelt, which sets the stake to 0.
        var returned = Stake;
        ClearFelt();
        TellStake(-returned, StakeChange.Clear);
        Status = "BETS CLEARED";
    }

    /// <summary>Updates the sum and the stack of chips on the area of a bet that was added or removed.</summary>
    void Recount(Bet changed)
    {
        var id = changed.Area.Id;
        stake = bets.Sum(bet => bet.Value);
        amounts[id] = bets.Where(bet => bet.Area.Id == id).Sum(bet => bet.Value);
        // Happens only after Undo has removed the area's last chip, so its marker exists.
        if (amounts[id] == 0)
        {
            amounts.Remove(id);
            markers[id].Destroy();
            markers.Remove(id);
            return;
        }
        // The marker lies 2 cm from the middle of the area, towards the player.
        var place = RoulettePrint.BoardPoint(changed.Area.Bounds.Centre - new Vector2(0, 0.02f), RoulettePrint.FeltHeight);
        // The colour is passed only when the marker is made. Later bets on the area just change
        // its value.
        if (!markers.ContainsKey(id))
            markers[id] = Add(new RouletteChip($"Bet Chip {id}", changed.Color, place));
        markers[id].SetValue(amounts[id]);
    }

    public void ToggleCloseUp()
    {
        if (!CanBet)
            return;
        // Framing reads this flag, so it changes before the camera moves.
        closeUp = !closeUp;
        MoveCamera(Flight);
        Status = closeUp ? "TAP A NUMBER OR AN OUTSIDE BET // CHOOSE A NUMBER OR AN OUTSIDE BET" : "TABLE VIEW";
    }

    public void Spin()
    {
        if (!HasBetToPlay())
            return;
        var chance = App.Random("roulette");
        // A preset number skips the selection and is then cleared, so it counts for one spin.
        // Otherwise the result is what Select returns, and it is given the chips on each area as
        // well as the drawn number.
        var number = NextNumber ?? RouletteOutcomeSelector.Select(chance.Whole(0, RouletteBets.Pockets), amounts, chance);
        var payout = RouletteOutcomeSelector.Payout(number, amounts);
        (NextNumber, previous) = (null, [.. bets]);
        // From here on, the stake is spent and the return is owed, even if the game closes before the ball lands.
        using (StationPreferenceBatch.Begin())
        {
            RouletteJournal.SaveReturn(payout);
            taskProgress.Begin(CasinoTaskRound.Game.Roulette);
            taskProgress.RecordPayout(payout);
        }
        TellMove("spin");
        Deeds.Tell(new CasinoRoundBegan("roulette", Stake));
        Deeds.Tell(new CasinoRoundWon(payout));
        // Started last, when the result is already saved. Play gets the number and payout as fixed
        // values and doesn't calculate them again.
        round = Run(Play(number, payout));
    }

    /// <summary>
    /// Shows the spin in stages: the ball, the result, the winning areas, then the cash. The
    /// markers, amounts and stake must stay until the end, because the stages read them.
    /// </summary>
    IEnumerator<Wait> Play(int number, int payout)
    {
        Deeds.Tell(new TableStageChanged("spinning"));
        hud.BeginSpin();
        Vibrations.Medium();
        cameraFocusWheel = true;
        MoveCamera(Flight);
        Status = "NO MORE BETS · WATCH THE BALL";
        yield return Wait.For(wheel.SpinTo(number));

        Deeds.Tell(new TableStageChanged("settling"));
        var colour = number == 0 ? "GREEN" : RouletteBets.IsRed(number) ? "RED" : "BLACK";
        Status = $"{number} · {colour}" + (payout > 0 ? "  —  WIN " + CasinoCashPayout.FormatWin(payout) : "  —  TRY AGAIN");
        if (payout > 0)
        {
            Vibrations.Succes();
            // The sound depends on the payout compared with the stake.
            CasinoAudio.Play(Node, CasinoAudio.CueForLabel(SlotWinTierLabels.GetLabel(payout, Stake)));
        }
        hud.ShowResult(number, payout);
        yield return Wait.Seconds(0.9);

        cameraFocusWheel = false;
        MoveCamera(Flight);
        // Find can't return null here, since the keys are Ids of areas that took bets.
        var winners = markers.Where(marker => RouletteBets.Find(marker.Key)!.Wins(number)).Select(marker => marker.Value).ToList();
        winners.ForEach(marker => marker.Pulse());
        // The winning number lights up even without a chip, but other areas only if they hold one.
        // A 0 lights up just its own area, because all outside bets lose on it.
        print.Highlight(RouletteBets.Areas.Where(area => area.Wins(number) && (area.IsStraight || amounts.ContainsKey(area.Id))));
        yield return Wait.Seconds(1.1);

        if (payout > 0)
            yield return Wait.For(hud.FlyCashToWallet(winners.Select(marker => marker.WorldPosition)));
        // Reached only if the routine runs to its end. Settling comes before the felt is cleared
        // and the next bets are invited.
        RouletteJournal.Settle();
        ClearFelt();
        taskProgress.End();
        Deeds.Tell(new CasinoRoundEnded(Completed: true, number));
        Deeds.Tell(new TableStageChanged("betting"));
        Status = "PLACE A NEW BET OR REPEAT YOUR LAST BET";
    }

    protected override void Sweep()
    {
        // Stopped first, so that Play can't go on with markers that are already destroyed.
        round?.Stop();
        print.Aimed = null;
        ClearFelt();
    }

    void ClearFelt()
    {
        // The markers are destroyed while the dictionary still refers to them.
        foreach (var marker in markers.Values)
            marker.Destroy();
        markers.Clear();
        amounts.Clear();
        bets.Clear();
        // The stake is stored rather than calculated on reading, so it must be reset along with
        // the list.
        stake = 0;
        print.Highlight([]);
    }
}
