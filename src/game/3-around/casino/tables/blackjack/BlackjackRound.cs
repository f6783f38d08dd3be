using static Tollaven.BlackjackRules;

namespace Tollaven;

/// <summary>
/// A round from the deal to its outcome. All fields are saved, even the shoe. So an interrupted round ends with the cards that would
/// have come anyway.
/// </summary>
public sealed class BlackjackRound
{
    /// <summary>Saved as a number, so the order must not change.</summary>
    public enum Phase { PlayerTurn, DealerTurn, Settled }

    const int MostDealerDraws = 15;

    public int[] shoe = [];
    public int next;
    public List<BlackjackHand> hands = [];
    /// <summary>The upcard, the hole card, and the cards that the dealer drew.</summary>
    public List<int> dealer = [];
    public int active;
    public Phase phase;
    public bool split;

    public BlackjackHand? Current => phase == Phase.PlayerTurn && active >= 0 && active < hands.Count ? hands[active] : null;
    public int Stake => hands.Sum(hand => hand.bet);
    public int Upcard => dealer.Count > 0 ? dealer[0] : -1;

    public static BlackjackRound Deal(int[] shoe, int next, int bet)
    {
        var hand = new BlackjackHand { bet = bet };
        var round = new BlackjackRound { shoe = shoe, next = next, hands = [hand] };
        for (var i = 0; i < 2; i++)
        {
            hand.cards.Add(round.Draw());
            round.dealer.Add(round.Draw());
        }
        if (hand.Natural || DealerPeeks(round.Upcard) && IsNatural(round.dealer))
        {
            hand.finished = true;
            round.phase = Phase.Settled;
        }
        return round;
    }

    /// <summary>Checks a saved round: returns true if it can be played to its end.</summary>
    public bool IsSound(int mostOnAHand)
    {
        static bool AreCards(IReadOnlyList<int>? cards) => cards is { Count: >= 2 } && cards.All(card => card is >= 0 and < 52);
        return AreCards(shoe) && AreCards(dealer) && next >= 0 && next <= shoe.Length - MostDealerDraws &&
            hands is { Count: 1 or 2 } && hands.All(hand => hand is { bet: > 0 } && hand.bet <= mostOnAHand && AreCards(hand.cards)) &&
            (phase is Phase.DealerTurn or Phase.Settled || Current != null);
    }

    int Draw() => next < shoe.Length ? shoe[next++] : throw new InvalidOperationException("Blackjack shoe exhausted");

    /// <param name="available">Chips the player may still spend.</param>
    public bool CanDouble(int available) => Current is { cards.Count: 2, doubled: false } hand && available >= hand.bet;

    public bool CanSplit(int available) =>
        !split && Current is { cards: [var one, var other] } hand && Value(one) == Value(other) && available >= hand.bet;

    public void Hit()
    {
        if (Current is not { } hand)
            return;
        hand.cards.Add(Draw());
        if (hand.Total >= 21)
            Finish();
    }

    public void Stand()
    {
        if (Current != null)
            Finish();
    }

    public void Double()
    {
        if (Current is not { cards.Count: 2, doubled: false } hand)
            return;
        hand.doubled = true;
        hand.bet *= 2;
        hand.cards.Add(Draw());
        Finish();
    }

    public void Split()
    {
        if (split || Current is not { cards: [var kept, var moved] } first)
            return;
        split = first.fromSplit = true;
        first.cards[1] = Draw();
        var second = new BlackjackHand { cards = [moved, Draw()], bet = first.bet, fromSplit = true };
        hands.Insert(active + 1, second);
        second.finished = Rank(kept) == Ace; // split aces get one card each
        if (second.finished || first.Total >= 21)
            Finish();
    }

    /// <summary>Ends the active hand. The next hand with a choice becomes active. If there is none, it is the dealer's turn.</summary>
    void Finish()
    {
        do
            hands[active++].finished = true;
        while (active < hands.Count && hands[active] is { finished: true } or { Total: >= 21 });
        if (active == hands.Count)
            phase = Phase.DealerTurn;
    }

    public void PlayDealer()
    {
        if (phase != Phase.DealerTurn)
            return;
        while (hands.Exists(hand => !hand.Bust) && DealerDraws(dealer))
            dealer.Add(Draw());
        phase = Phase.Settled;
    }

    public void FinishAsStand()
    {
        while (Current != null)
            Stand();
        PlayDealer();
    }

    public Outcome OutcomeOf(BlackjackHand hand) =>
        hand.Natural ? IsNatural(dealer) ? Outcome.Push : Outcome.Blackjack :
        IsNatural(dealer) || hand.Bust ? Outcome.Lose :
        IsBust(dealer) || Total(dealer) < hand.Total ? Outcome.Win :
        Total(dealer) == hand.Total ? Outcome.Push : Outcome.Lose;

    /// <summary>Calculates what the player gets back, stakes included. Both values are in chips, but winnings are paid as cash.</summary>
    public void Returns(out float winnings, out int refunds)
    {
        (winnings, refunds) = (0, 0);
        foreach (var hand in hands)
        {
            if (OutcomeOf(hand) is var outcome && outcome == Outcome.Push)
                refunds += hand.bet;
            else
                winnings += hand.bet * ReturnMultiplier(outcome);
        }
    }
}
