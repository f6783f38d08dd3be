using static Tollaven.JackpotTier;

namespace Tollaven;

/// <summary>
/// The symbols and rules of all our slot machines. They pay back about 102 % of the bets. 29 % of the spins win on a line, and one in 88
/// leads to hold-and-win. Nobody gets rich from this, because wins are cash, and only a little cash a day can be changed for chips.
/// After any change, "debug slot_simulate 2000000" shows the new figures.
/// </summary>
public static class SunsetPier
{
    static readonly SlotSymbolDefinition[] symbols =
    [
        new("shell", 190) { payoutByMatchCount = [5, 20, 75] },
        new("ice_cream", 175) { payoutByMatchCount = [8, 25, 100] },
        new("lifebuoy", 145) { payoutByMatchCount = [10, 35, 125] },
        new("sailboat", 115) { payoutByMatchCount = [12, 50, 200] },
        new("treasure_chest", 90) { payoutByMatchCount = [20, 80, 350] },
        new("pump", 70) { payoutByMatchCount = [30, 125, 600] },
        new("crab", 50) { payoutByMatchCount = [60, 250, 1000] },
        new("gull", 35) { payoutByMatchCount = [100, 500, 2000] },
        new("wild", 35, SlotSymbolTier.Wild) { payoutByMatchCount = [200, 1000, 4000] },
        Coin("coin_1", 56, 5000),
        Coin("coin_2", 28, 10000),
        Coin("coin_3", 13, 15000),
        Coin("coin_4", 9, 20000),
        Coin("coin_15", 3, 75000),
        Jackpot("jackpot_mini", 17, Mini),
        Jackpot("jackpot_minor", 10, Minor),
        Jackpot("jackpot_major", 6, Major),
        Jackpot("jackpot_grand", 3, Grand),
    ];

    // Pairs pay nothing here. Otherwise, 19 of 20 spins would win twice their bet.
    public static readonly SlotMachineConfig Config =
        new(symbols, SlotMachineConfig.GenerateStandardPaylines()) { respinBlankWeight = 1200 };

    static SlotSymbolDefinition Coin(string id, int weight, int value) => new(id, weight, SlotSymbolTier.Money) { fixedChipValue = value };

    static SlotSymbolDefinition Jackpot(string id, int weight, JackpotTier tier) =>
        new(id, weight, SlotSymbolTier.Money) { moneyType = MoneySymbolValueType.JackpotTier, jackpotTier = tier };
}
