/*
 * Runs blackjack from the first chip to the payout. Bets change the stake and the journal in one
 * batch. Deal and Commit change the round and save it, then start Continue, which animates what
 * has already been decided. Continue either gives the turn back to the player or reveals the
 * dealer's cards and calls Settle, which pays and returns to Betting. Sweep can end all this at
 * any point and sets Closed.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The blackjack table. Every move is decided and saved first, and only then shown with the cards.</summary>
public sealed class BlackjackGame(BlackjackCards cards) : TableGame("blackjack")
{
    public enum State { Closed, Betting, Dealing, PlayerTurn, DealerTurn, Settling }

    static readonly Vector3 BetCircle = new(0, BlackjackCards.Felt, 0.5f);

    /// <summary>
    /// Indexed by the number of a BlackjackRules.Outcome, as stageNames is by State, so the order
    /// has to match the enums. State.Dealing is 2 and gives "dealing".
    /// </summary>
    static readonly string[] outcomeNames = ["loss", "draw", "win", "blackjack"];
    static readonly string?[] stageNames = [null, "betting", "dealing", "player_turn", "dealer_turn", "settling"];
    static readonly TableFraming framing =
        new(new(0, 0.82f, 0.2f), new(0, -1.2f, -1.48f), new(0, 0.84f, 0.19f), new(0.525f, 0.04f, 0.37f), 46);

    BlackjackHUD hud = null!;
    /// <summary>
    /// Exists only while there is a stake: Raise creates it and RemoveBet destroys it.
    /// </summary>
    RouletteChip? betChip;
    /// <summary>
    /// The latest run of Continue. Deal sets it before the phase can become PlayerTurn, so CanAct
    /// may rely on it.
    /// </summary>
    Routine? animating;
    int[] shoe = [];
    /// <summary>
    /// shoeNext is the index of the next undealt card and moves on when a round is settled. lastBet
    /// is the stake at the deal, without later raises: after a bet of 500 doubled to 1000, Rebet
    /// places 500.
    /// </summary>
    int shoeNext, stake, lastBet;

    public static Node Make()
    {
        var table = Props.Make("casino/blackjack", Layers.Interactable);
        var game = table.Add(new BlackjackGame(table.Add(new BlackjackCards())));
        table.Add(new TableInteractable(game, "Blackjack"));
        return table;
    }

    public State Phase
    {
        get;
        private set
        {
            field = value;
            Deeds.Tell(new TableStageChanged(stageNames[(int)value]));
        }
    }

    public BlackjackRound? Round { get; private set; }
    public BlackjackCards Cards => cards;
    public override int Stake => stake;
    public override bool IsBetting => Phase == State.Betting;
    public bool CanRebet => CanBet && Stake == 0 && lastBet > 0;
    /// <summary>
    /// The phase stays PlayerTurn while a move is being shown, so the check of the animation is
    /// what blocks a second move until then.
    /// </summary>
    public bool CanAct => Phase == State.PlayerTurn && animating!.IsDone && !CameraMoving;
    /// <summary>
    /// The cast drops fractions, so 99.5 spendable chips count as 99.
    /// </summary>
    public bool CanDouble => CanAct && Round!.CanDouble((int)Spendable);
    public bool CanSplit => CanAct && Round!.CanSplit((int)Spendable);
    /// <summary>For the developers' panel: the ranks that the next round draws first, such as "A,9,K,7".</summary>
    public string NextCards { get; set; } = "";

    string PlayerPrompt => !Round!.split ? "HIT OR STAND" :
        Round.active == 0 ? "FIRST HAND · HIT OR STAND" : "SECOND HAND · HIT OR STAND";

    protected override TableFraming Framing => framing;
    protected override string Welcome => "TAP A CHIP TO BET // CHOOSE A CHIP TO BET";

    protected override void Opened() => Phase = State.Betting;
    protected override TableHUD MakeScreen() => hud = new(this);
    protected override void Reframe() => MoveCamera(0.2, blocking: false);
    protected override void SettleJournal() => BlackjackJournal.Recover();

    // betting

    public void AddChip(int index)
    {
        var value = CasinoChipVisuals.Denominations[index];
        if (CanBet && Raise(value, index))
            TellStake(value, StakeChange.Increase);
    }

    public void Rebet()
    {
        // Picks the largest chip value that doesn't exceed the bet, which needs the values in
        // ascending order. With chips of 10, 50 and 100, a bet of 70 is shown with 50s.
        if (CanRebet && Raise(lastBet, Array.FindLastIndex(CasinoChipVisuals.Denominations, value => value <= lastBet)))
            TellStake(Stake, StakeChange.Repeat);
    }

    bool Raise(int amount, int chipIndex)
    {
        // Covers both the taking of the chips and the saving of the bet, as TakeChips demands.
        using var _ = StationPreferenceBatch.Begin();
        if (!TakeChips(amount))
            return false;
        stake += amount;
        BlackjackJournal.SaveBet(Stake);
        // The first chip decides the value of the whole stack; later chips only change its height.
        // A 10 followed by a 50 gives 60, which would be six 10s but is capped at five.
        betChip ??= Add(new RouletteChip("Blackjack bet chip", chipIndex, BetCircle));
        betChip.SetValue(Stake);
        Status = $"BET {StationCurrencyFormatter.Amount(Stake)} · " + KeyNames.Fit("TAP DEAL // PRESS DEAL");
        return true;
    }

    public override void ClearBets()
    {
        if (!CanBet || Stake == 0)
            return;
        BlackjackJournal.ReturnBet();
        // Read before RemoveBet, which sets the stake to 0.
        var returned = Stake;
        RemoveBet();
        TellStake(-returned, StakeChange.Clear);
        Status = "BET CLEARED";
    }

    /// <summary>
    /// Touches neither the chips nor the journal, so callers deal with those themselves.
    /// </summary>
    void RemoveBet()
    {
        betChip?.Destroy();
        (betChip, stake) = (null, 0);
    }

    // the player's moves

    public void Deal()
    {
        if (!HasBetToPlay())
            return;
        // The shoe starts empty, so the first deal shuffles too. The check also leaves enough
        // cards for StackShoe to overwrite.
        var shuffles = shoe.Length - shoeNext < BlackjackRules.ReshuffleBelow;
        if (shuffles)
            (shoe, shoeNext) = (BlackjackRules.NewShoe(App.Random("blackjack")), 0);
        // Has to come after the shuffle, which would discard the stacked cards, and before the
        // round draws from the shoe.
        StackShoe();
        (Round, lastBet) = (BlackjackRound.Deal(shoe, shoeNext, Stake), Stake);
        using (StationPreferenceBatch.Begin())
        {
            BlackjackJournal.SaveRound(Round);
            taskProgress.Begin(CasinoTaskRound.Game.Blackjack);
        }
        Deeds.Tell(new CasinoRoundBegan("blackjack", Stake));
        TellMove("deal");
        animating = Run(Continue(DealRound(Round, shuffles)));
    }

    void StackShoe()
    {
        // Names that aren't in RankNames are skipped and take up no place in the shoe.
        var ranks = NextCards.Split(',').Select(name => Array.IndexOf(BlackjackRules.RankNames, name)).Where(rank => rank >= 0);
        // Changes the rank but keeps the suit. Card 31 is 13 * 2 + 5, so stacking rank 0 there
        // gives 26.
        foreach (var (i, rank) in ranks.Take(BlackjackRules.ReshuffleBelow).Index())
            shoe[shoeNext + i] = 13 * BlackjackRules.Suit(shoe[shoeNext + i]) + rank;
        NextCards = "";
    }

    public void Hit()
    {
        // The active hand is read before Commit makes the move, so the card goes to the right hand
        // even if the move changes Round.active. The card itself is looked up only when the
        // animation runs.
        if (CanAct)
            Commit("hit", Round!.Hit, DealLastCard(Round!.active));
    }

    public void Stand()
    {
        if (CanAct)
            Commit("stand", Round!.Stand, null);
    }

    public void Double()
    {
        if (CanDouble)
            Commit("double_down", Round!.Double, DealLastCard(Round!.active));
    }

    public void Split()
    {
        if (CanSplit)
            Commit("split", Round!.Split, DealSplit());
    }

    /// <summary>
    /// Makes the move, then saves the round and takes any extra stake in one batch, and only then
    /// starts the animation. The extra is the growth of the round's stake: doubling a bet of 100
    /// takes another 100.
    /// </summary>
    void Commit(string decision, Action move, IEnumerator<Wait>? show)
    {
        move();
        var extraStake = Round!.Stake - stake;
        stake = Round.Stake;
        using (StationPreferenceBatch.Begin())
        {
            BlackjackJournal.SaveRound(Round);
            if (extraStake > 0)
                The.Chips.IncreaseCurrencyAndSave(-extraStake, "blackjack_" + decision);
        }
        TellMove(decision);
        if (extraStake > 0)
        {
            Deeds.Tell(new CasinoPotGrew(Stake));
            betChip!.SetValue(Stake);
        }
        Vibrations.Light();
        animating = Run(Continue(show));
    }

    // animations

    IEnumerator<Wait> DealRound(BlackjackRound round, bool shuffled)
    {
        Phase = State.Dealing;
        hud.BeginRound();
        if (shuffled)
        {
            Status = "SHUFFLING A FRESH SHOE";
            yield return Wait.Seconds(0.5);
        }
        Status = "DEALING";
        // The player and the dealer get cards in turn. The dealer's second card stays face down
        // until RevealHoleCard.
        for (var i = 0; i < 2; i++)
        {
            yield return DealCard(round.hands[0].cards[i], 0);
            yield return DealCard(round.dealer[i], BlackjackCards.Dealer, faceUp: i == 0);
        }
    }

    IEnumerator<Wait> DealLastCard(int hand)
    {
        yield return DealCard(Round!.hands[hand].cards[^1], hand);
    }

    IEnumerator<Wait> DealSplit()
    {
        // Comes first, so that each hand already has one card on the felt when its new card is
        // dealt. The pause covers the slide of 0.28 seconds.
        cards.Split();
        yield return Wait.Seconds(0.3);
        yield return Wait.For(DealLastCard(0));
        yield return Wait.For(DealLastCard(1));
    }

    Wait DealCard(int card, int hand, bool faceUp = true)
    {
        cards.Deal(card, hand, faceUp);
        CasinoAudio.Play(Node, Sounds.cardDealt);
        // Slightly longer than the card's flight of 0.32 seconds, so the card has landed and
        // counts in the badge before the next step.
        return Wait.Seconds(0.36);
    }

    /// <summary>Shows a move. Then it continues the round until the player has to decide something, or the round has ended.</summary>
    IEnumerator<Wait> Continue(IEnumerator<Wait>? show)
    {
        var round = Round!;
        if (show != null)
            yield return Wait.For(show);
        if (round.Current != null)
        {
            Phase = State.PlayerTurn;
            cards.Highlight(round.active);
            Status = PlayerPrompt;
            yield break;
        }

        cards.Highlight(null);
        if (round.phase == BlackjackRound.Phase.DealerTurn) // a natural ends the round at the deal
        {
            Phase = State.DealerTurn;
            // Draws all of the dealer's cards at once, so the result is saved before the first of
            // them is shown.
            round.PlayDealer();
            BlackjackJournal.SaveRound(round);
        }
        Status = "DEALER REVEALS";
        cards.RevealHoleCard();
        CasinoAudio.Play(Node, Sounds.cardTurned);
        yield return Wait.Seconds(0.55);
        // The first two cards are already on the felt. If the dealer drew none, the loop does
        // nothing.
        foreach (var card in round.dealer.Skip(2))
        {
            Status = "DEALER DRAWS";
            yield return DealCard(card, BlackjackCards.Dealer);
        }
        yield return Wait.For(Settle(round));
    }

    IEnumerator<Wait> Settle(BlackjackRound round)
    {
        Phase = State.Settling;
        round.Returns(out var winnings, out var refunds);
        var outcomes = round.hands.ConvertAll(round.OutcomeOf);
        shoeNext = round.next;
        // The result is journaled before the celebration, but CreditPayout waits until the cash
        // has flown. If the table is disabled in between, Disabled settles the journal before
        // Sweep stops this routine.
        using (StationPreferenceBatch.Begin())
        {
            BlackjackJournal.Settle(round);
            taskProgress.RecordPayout(winnings);
        }
        Deeds.Tell(new CasinoRoundWon(winnings, refunds));
        hud.ShowOutcome(round);
        if (winnings > 0)
        {
            Vibrations.Succes();
            CasinoAudio.Play(Node, outcomes.Contains(BlackjackRules.Outcome.Blackjack) ? Sounds.niceWin : Sounds.smallWin);
            yield return Wait.Seconds(0.7);
            yield return Wait.For(hud.FlyCashToWallet(Node.ToWorld(BetCircle)));
        }
        else
        {
            // Warns only of a complete loss. A draw refunds the bet and stays silent.
            if (refunds == 0)
                Vibrations.Warning();
            yield return Wait.Seconds(0.9);
        }
        BlackjackJournal.CreditPayout();
        taskProgress.End();
        Deeds.Tell(new CasinoRoundEnded(Completed: true, string.Join(',', outcomes.Select(outcome => outcomeNames[(int)outcome]))));
        yield return Wait.Seconds(1.1);

        cards.Collect();
        RemoveBet();
        // The cards fly for 0.35 seconds and are gone before betting opens again.
        yield return Wait.Seconds(0.45);
        (Round, Phase) = (null, State.Betting);
        hud.ShowTitle();
        Status = "PLACE A BET OR REBET";
    }

    protected override void Sweep()
    {
        // Stops the routine first, because it would otherwise go on with a cleared table and set
        // the phase back to Betting.
        animating?.Stop();
        (Round, Phase) = (null, State.Closed);
        cards.Clear();
        RemoveBet();
    }
}
