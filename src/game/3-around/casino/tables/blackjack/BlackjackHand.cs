namespace Tollaven;

/// <summary>One of the player's hands. Its fields are saved.</summary>
public sealed class BlackjackHand
{
    public List<int> cards = [];
    public int bet;
    public bool doubled, finished, fromSplit;

    public int Total => BlackjackRules.Total(cards);
    public bool Bust => BlackjackRules.IsBust(cards);
    public bool Natural => !fromSplit && BlackjackRules.IsNatural(cards);
}
