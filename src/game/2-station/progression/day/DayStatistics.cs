using Tollaven.Engine;

namespace Tollaven;

/// <summary>The results of a day, in dollars. The cost is negative.</summary>
public readonly record struct DayTotals(double Income, double Cost, int Customers)
{
    public double Profit => Math.Round(Income + Cost, 2);
}

/// <summary>Counts the day's money and customers, and shows them when the day is over.</summary>
public sealed class DayStatistics(DayNightCycle dayNightCycle, DayEndPresentation presentation) : Component
{
    const string IncomeKey = "Income";
    const string CostKey = "Cost";
    const string CustomerCountKey = "CustomerCountDaily";

    public static DayTotals Today =>
        new(Money.Dollars(SavedMoney.Read(IncomeKey)), Money.Dollars(SavedMoney.Read(CostKey)), Game.Store.Get(CustomerCountKey, 0));

    /// <summary>Adds an amount to the day's income or cost, if it is part of the day's results.</summary>
    public static void Book(CurrencyFlowed flow)
    {
        if (!flow.CountsForDay || flow.Amount == 0)
            return;
        var key = flow.Amount > 0 ? IncomeKey : CostKey;
        SavedMoney.Write(key, SavedMoney.Read(key) + Money.Cents(flow.Amount));
        StationPreferenceBatch.Save();
    }

    public static void IncreaseCustomerCount()
    {
        Game.Store.Set(CustomerCountKey, Game.Store.Get(CustomerCountKey, 0) + 1);
        StationPreferenceBatch.Save();
    }

    public static void ClearAllStatistics()
    {
        SavedMoney.Write(IncomeKey, 0);
        SavedMoney.Write(CostKey, 0);
        Game.Store.Set(CustomerCountKey, 0);
        StationPreferenceBatch.Save();
    }

    protected override void Created() => presentation.Closed.Add(dayNightCycle.StartNewDay);

    /// <summary>Shows the results of a day that is over.</summary>
    public void OpenStatictics(DayTotals totals) => presentation.Present(totals);
}
