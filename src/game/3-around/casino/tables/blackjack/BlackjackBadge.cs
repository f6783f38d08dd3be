using System.Numerics;
using Tollaven.Engine;
using static Tollaven.TableStyle;

namespace Tollaven;

/// <summary>Shows the total of a hand next to its cards. It counts only cards that already lie face up.</summary>
public sealed class BlackjackBadge : Element
{
    readonly BlackjackGame game;
    readonly int hand;
    readonly Label total, stake;
    readonly List<int> shown = [];

    public BlackjackBadge(string name, BlackjackGame game, int hand) : base(name)
    {
        this.game = game;
        this.hand = hand;
        Size = new(170, 44);
        Active = false;
        var plate = Add(Plate(Teal));
        plate.Radius = 18;
        plate.Border = Gold;
        total = Add(new Label("", Words(26, Cream)) { Margin = new(8, 1) });
        stake = Add(new Label("", Stake(22)) { Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Offset = new(0, 6) });
    }

    public void Refresh()
    {
        var (cards, round) = (game.Cards, game.Round);
        if (round == null || cards.Shown(hand, shown).Count == 0)
        {
            Active = false;
            return;
        }
        var sum = BlackjackRules.Total(shown, out var soft);
        if (hand == BlackjackCards.Dealer)
            total.Show($"DEALER {sum}");
        else if (round.hands[hand].Natural && shown.Count == 2)
            total.Text = "BLACKJACK!";
        else if (sum > 21)
            total.Text = "BUST";
        else
            total.Show($"{(soft && sum < 21 ? "SOFT " : "")}{sum}");
        stake.Active = hand != BlackjackCards.Dealer && cards.IsSplit;
        if (stake.Active)
            stake.Show($"BET {round.hands[hand].bet:N0}");

        // The bet lies below a single hand, so the total goes next to it. After a split, the badge of the waiting hand is dimmed.
        var (away, pivot) = hand == BlackjackCards.Dealer ? (new Vector3(-0.045f, 0, -0.11f), new Vector2(0.5f, 1)) :
            cards.IsSplit ? (new(-0.03f, 0, 0.11f), new(0.5f, 0)) : (new(0.085f, 0, 0), new(1, 0.5f));
        Tint = hand != BlackjackCards.Dealer && round.Current != null && round.active != hand ? new(0.65f, 0.65f, 0.65f) : Colour.White;
        Pivot = pivot;
        this.Follow(cards.ToWorld(cards.Slot(hand, 0) + away));
    }
}
