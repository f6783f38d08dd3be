using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Rules for six decks, where the dealer stands on every 17 and a blackjack pays 3 to 2. A card is a number from 0 to 51: suit × 13 +
/// rank.
/// </summary>
public static class BlackjackRules
{
    public const int Decks = 6, ShoeSize = Decks * 52, ReshuffleBelow = 78;
    public const int Ace = 0, Jack = 10;

    public static readonly string[] RankNames = ["A", "2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K"];

    public enum Outcome { Lose, Push, Win, Blackjack }

    public static int Rank(int card) => card % 13;
    /// <summary>Spades, hearts, diamonds, clubs.</summary>
    public static int Suit(int card) => card / 13 & 3;
    public static bool IsRed(int card) => Suit(card) is 1 or 2;
    public static int Value(int card) => Rank(card) == Ace ? 11 : Math.Min(Rank(card) + 1, 10);

    public static int Total(List<int> cards) => Total(cards, out _);

    /// <param name="soft">True if an ace counts as 11.</param>
    public static int Total(List<int> cards, out bool soft)
    {
        var (total, aces) = (0, 0);
        foreach (var card in cards)
        {
            total += Value(card);
            aces += Rank(card) == Ace ? 1 : 0;
        }
        for (; total > 21 && aces > 0; aces--)
            total -= 10;
        soft = aces > 0;
        return total;
    }

    public static bool IsNatural(List<int> cards) => cards.Count == 2 && Total(cards) == 21;
    public static bool IsBust(List<int> cards) => Total(cards) > 21;
    public static bool DealerDraws(List<int> cards) => Total(cards) < 17;
    public static bool DealerPeeks(int upcard) => Value(upcard) >= 10;

    /// <summary>How much comes back for each chip staked, including that chip.</summary>
    public static float ReturnMultiplier(Outcome outcome) =>
        outcome switch { Outcome.Push => 1, Outcome.Win => 2, Outcome.Blackjack => 2.5f, _ => 0 };

    public static int[] NewShoe(Chance random)
    {
        int[] shoe = [.. Enumerable.Range(0, ShoeSize).Select(i => i % 52)];
        random.Shuffle(shoe);
        return shoe;
    }
}
