namespace Tollaven;

public enum SlotSymbolTier { Character, Wild, Money }

public enum MoneySymbolValueType { FixedChip, JackpotTier }

/// <summary>The names are part of saved keys.</summary>
public enum JackpotTier { Mini, Minor, Major, Grand }

/// <summary>Something a reel can show. The id also finds its picture.</summary>
public sealed record SlotSymbolDefinition(string id, int reelWeight, SlotSymbolTier tier = SlotSymbolTier.Character)
{
    /// <summary>What three, four and five in a line pay, in bets of one line.</summary>
    public int[] payoutByMatchCount { get; init; } = [0, 0, 0];

    public MoneySymbolValueType moneyType { get; init; }
    /// <summary>What a coin is worth at a bet of 5000.</summary>
    public int fixedChipValue { get; init; }
    public JackpotTier jackpotTier { get; init; }

    public bool IsMoney => tier == SlotSymbolTier.Money;
    public bool IsWild => tier == SlotSymbolTier.Wild;
    public bool IsJackpot => IsMoney && moneyType == MoneySymbolValueType.JackpotTier;
}
