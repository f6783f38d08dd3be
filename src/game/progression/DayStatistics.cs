/*
 * Adds each amount to a running total in the store, income and cost apart, and saves after every
 * booking.
 */
namespace Tollaven;

/// <summary>What came in and went out today.</summary>
public sealed class DayStatistics
{
    const string IncomeKey = "Income";
    const string CostKey = "Cost";

    public static void GainedMoney(float amount) => Add(IncomeKey, amount);
    /// <summary>Below zero.</summary>
    public static void SpendedMoney(float amount) => Add(CostKey, amount);

    static void Add(string key, float amount)
    {
        // Each amount is rounded to cents before it is added: 2.346 becomes 235 / 100 = 2.35.
        Game.Store.Set(key, Game.Store.Get(key, 0f) + MathF.Round(amount * 100) / 100);
        StationPreferenceBatch.Save();
    }
}
