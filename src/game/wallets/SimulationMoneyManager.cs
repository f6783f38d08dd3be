using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The station's cash. Every dollar that comes or goes passes here.</summary>
public sealed class SimulationMoneyManager : Component
{
    const string Key = "Money";
    const float startingMoney = 40;

    long cents;

    /// <summary>In dollars, to be shown.</summary>
    public double money => Money.Dollars(cents);
    /// <summary>Whoever spends asks first.</summary>
    public bool CanPay(double price) => Missing(price) == 0;
    public double Missing(double price) => Money.Dollars(Math.Max(0, Money.Cents(price) - cents));

    /// <summary>The wallet in sight, once there is one.</summary>
    public CurrencyFlowPresentation? currencyFlow;

    /// <summary>The balance has changed.</summary>
    public static Signal moneyChanged { get; } = Game.Signal();

    public static string PrettyCurrency(double cash) => StationCurrencyFormatter.Compact(cash, "$");

    protected override void Created()
    {
        cents = SavedMoney.Read(Key, startingMoney);
        SavedMoney.Write(Key, cents);
    }

    /// <summary>Earns or, below zero, spends. It is saved before any coin is seen to fly.</summary>
    /// <param name="position">Where in the world it comes from; zero is nowhere.</param>
    /// <param name="source">For what, in a word: it tells the tasks and the reports.</param>
    /// <param name="uiOrigin">The button it comes from, if it was one.</param>
    public void IncreaseMoneyAndWrite(double addingMoney, Vector3 position, bool showUI,
        bool showInDayStatistics, string source, Element? uiOrigin = null)
    {
        if (!double.IsFinite(addingMoney))
        {
            App.Log.Error($"{addingMoney} is no amount of money ({source}).");
            return;
        }
        var before = money;
        using (StationPreferenceBatch.Begin())
        {
            cents = Money.Cents(money + addingMoney);
            SavedMoney.Write(Key, cents);
            StationPreferenceBatch.Save();
            Deeds.Tell(new CurrencyFlowed("Money", addingMoney, source, showInDayStatistics));
            moneyChanged.Raise();
        }
        // The casino shows its wins in its own way.
        if (showUI && source != "casino_win")
            currencyFlow?.Present(before, money,
                CurrencyFlowPresentation.ScreenOrigin(uiOrigin) ?? CurrencyFlowPresentation.WorldOrigin(position), uiOrigin);
        else
            currencyFlow?.Sync();
    }

    /// <summary>Cash that was found in the station: coins and notes rise out of where it lay.</summary>
    public void IncreaseRewardedMoney(double amount, Vector3 worldOrigin)
    {
        if (!(amount > 0))
            return;
        var before = money;
        IncreaseMoneyAndWrite(amount, default, showUI: false, showInDayStatistics: false, "ad_reward");
        currencyFlow?.PresentBox(before, money, CurrencyFlowPresentation.WorldOrigin(worldOrigin));
    }
}
