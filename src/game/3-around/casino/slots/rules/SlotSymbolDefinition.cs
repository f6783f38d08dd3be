namespace Tollaven;

public enum SlotSymbolTier { Character, Wild, Money }

public enum MoneySymbolValueType { FixedChip, JackpotTier }

/// <summary>These names are part of saved keys, so they must not change.</summary>
public enum JackpotTier { Mini, Minor, Major, Grand }

/// <summary>A symbol on the reels.</summary>
public sealed record SlotSymbolDefinition(string id, int reelWeight, SlotSymbolTier tier = SlotSymbolTier.Character)
{
    /// <summary>The name of the symbol's picture. Not used for money symbols, because their pictures show what they pay.</summary>
    public string icon { get; init; } = id;

    /// <summary>What three, four and five in a line pay, as multiples of the bet per line.</summary>
    public int[] payoutByMatchCount { get; init; } = [0, 0, 0];

    public MoneySymbolValueType moneyType { get; init; }
    /// <summary>The chips that a coin pays at a bet of 5000.</summary>
    public int fixedChipValue { get; init; }
    public JackpotTier jackpotTier { get; init; }

    public bool IsMoney => tier == SlotSymbolTier.Money;
    public bool IsWild => tier == SlotSymbolTier.Wild;
    public bool IsJackpot => IsMoney && moneyType == MoneySymbolValueType.JackpotTier;
}
