/*
 * Builds the controls of a blackjack table and shows how its round stands. The footer holds two
 * groups of buttons in the same place, and Refresh shows the one that fits game.IsBetting. A
 * button pairs a method of the game with a condition for using it, so the rules stay in
 * BlackjackGame. ShowOutcome works out its message from the round's own returns, so the dealer's
 * hand must be complete before it is called.
 */
using System.Numerics;
using Tollaven.Engine;
using static Tollaven.TableStyle;

namespace Tollaven;

public sealed class BlackjackHUD : TableHUD
{
    static readonly Colour won = new(0.12f, 0.42f, 0.24f), lost = new(0.45f, 0.12f, 0.1f);

    readonly BlackjackGame game;
    readonly BlackjackBadge[] badges;
    readonly Element betting, playing;

    public BlackjackHUD(BlackjackGame game) : base(game, "BLACKJACK", "dealer", game.AddChip)
    {
        this.game = game;
        badges = [new("Dealer total", game, BlackjackCards.Dealer), new("Player total", game, 0), new("Second hand total", game, 1)];
        foreach (var badge in badges)
            overTable.Add(badge);
        result.Span(0.1f, 0.1f, 0.6f, 0.9f);
        status.Span(0.02f, 0.04f, 0.98f, 0.22f);

        betting = footer.Add(new Element("Betting"));
        Place(new("CLEAR", SeaGreen, "clear bets", game.ClearBets, () => game.CanBet && game.Stake > 0), betting, 0.53f, 0.635f);
        Place(new("REBET", SeaGreen, "repeat bets", game.Rebet, () => game.CanRebet), betting, 0.64f, 0.75f);
        Place(new("DEAL", Green, "start round", game.Deal, () => game.CanStartRound, 36) { StartsRound = true }, betting, 0.763f, 0.986f);

        playing = footer.Add(new Element("Playing"));
        Place(new("HIT", Green, "hit", game.Hit, () => game.CanAct), playing, 0.53f, 0.645f);
        Place(new("STAND", Red, "stand", game.Stand, () => game.CanAct), playing, 0.65f, 0.765f);
        Place(new("DOUBLE", Amber, "double", game.Double, () => game.CanDouble), playing, 0.77f, 0.875f);
        Place(new("SPLIT", SeaGreen, "split", game.Split, () => game.CanSplit), playing, 0.88f, 0.986f);
    }

    protected override void Refresh()
    {
        base.Refresh();
        (betting.Active, playing.Active) = (game.IsBetting, !game.IsBetting);
        // The badges sit above the table, outside the two groups, so they are refreshed in both
        // states.
        foreach (var badge in badges)
            badge.Refresh();
    }

    public void BeginRound() => result.Say("GOOD LUCK!", Gold, Teal);

    public void ShowOutcome(BlackjackRound round)
    {
        // Winnings include the stake: a bet of 10 gives 20 for a win and 25 for a blackjack. They
        // are checked before refunds, so a split with one win and one push is announced as a win.
        // A natural can only be in hands[0], because split hands never count as natural. With
        // neither winnings nor refunds, "BUST" needs both hands of a split to be over 21.
        round.Returns(out var winnings, out var refunds);
        if (winnings > 0)
            result.Say((round.hands[0].Natural ? "BLACKJACK! " : "YOU WIN ") + CasinoCashPayout.FormatWin(winnings), Gold, won);
        else if (refunds > 0)
            result.Say("PUSH", Cream, Teal);
        else
            result.Say(round.hands.TrueForAll(hand => hand.Bust) ? "BUST" : "DEALER WINS", Cream, lost);
        result.Punch();
    }

    public IEnumerator<Wait> FlyCashToWallet(Vector3 origin) => wallets.FlyCashToWallet([origin], 28);
}
