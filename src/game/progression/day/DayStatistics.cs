using Tollaven.Engine;

namespace Tollaven;

/// <summary>What a day brought: money that came and went, and the customers who were served.</summary>
public readonly record struct DayTotals(float Income, float Cost, int Customers)
{
    public float Profit => MathF.Round(Income + Cost, 2);
}

/// <summary>Counts the day's money and customers, and shows them when it is over.</summary>
public sealed class DayStatistics(DayNightCycle dayNightCycle, DayEndPresentation presentation) : Component
{
    const string IncomeKey = "Income";
    const string CostKey = "Cost";
    const string CustomerCountKey = "CustomerCountDaily";

    public static DayTotals Today => new(Game.Store.Get(IncomeKey, 0f), Game.Store.Get(CostKey, 0f), Game.Store.Get(CustomerCountKey, 0));

    public static void GainedMoney(float amount) => Add(IncomeKey, amount);
    /// <summary>Books a cost, which is given as a negative amount.</summary>
    public static void SpendedMoney(float amount) => Add(CostKey, amount);

    static void Add(string key, float amount)
    {
        Game.Store.Set(key, Game.Store.Get(key, 0f) + MathF.Round(amount, 2));
        StationPreferenceBatch.Save();
    }

    public static void IncreaseCustomerCount()
    {
        Game.Store.Set(CustomerCountKey, Game.Store.Get(CustomerCountKey, 0) + 1);
        StationPreferenceBatch.Save();
    }

    public static void ClearAllStatistics()
    {
        Game.Store.Set(IncomeKey, 0f);
        Game.Store.Set(CostKey, 0f);
        Game.Store.Set(CustomerCountKey, 0);
        StationPreferenceBatch.Save();
    }

    protected override void Created() => presentation.Closed.Add(dayNightCycle.StartNewDay);

    /// <summary>Shows how a day went that is over.</summary>
    public void OpenStatictics(int day, DayTotals totals)
    {
        VeltrixTracking.DayScore(day, totals.Profit);
        presentation.Present(totals);
    }
}
