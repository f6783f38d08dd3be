using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The player's balance of one currency. Everything that changes it goes through here. It is counted in hundredths.</summary>
/// <param name="key">The key of the balance in the saved game.</param>
/// <param name="start">The balance of a new game.</param>
public sealed class CurrencyBaseManager(Currency currency, string key, int start) : Component
{
    public const string ChipsKey = "Chip";

    long cents;

    public static CurrencyBaseManager OfCash() => new(Currency.Cash, "Money", start: 40);
    public static CurrencyBaseManager OfEnergy() => new(Currency.Energy, "Energy", start: 20);
    public static CurrencyBaseManager OfChips() => new(Currency.Chips, ChipsKey, start: 0);

    public double currencyAmount => Money.Dollars(cents);
    /// <summary>Raised after a change has been saved, for code that shows the balance.</summary>
    public Signal<BalanceChange> Changed { get; } = new();

    /// <summary>
    /// Check this before you spend anything. Spending too much doesn't fail: cash becomes a debt, and the other currencies stop at zero.
    /// </summary>
    public bool CanPay(double price) => Missing(price) == 0;
    public double Missing(double price) => Money.Dollars(Math.Max(0, Money.Cents(price) - cents));

    protected override void Created() => Save(cents = Saved());

    /// <summary>Adds an amount, or spends it if it is negative. The change is saved before the coins fly on the screen.</summary>
    /// <param name="source">What it was earned with or spent on, in a word. Tasks and reports use it.</param>
    /// <param name="uiOrigin">The button that the coins fly from, if there is one.</param>
    /// <param name="position">The point in the world that the coins fly from. Zero means none.</param>
    /// <param name="showUI">True if the HUD animates the change.</param>
    /// <param name="showInDayStatistics">True if the amount is part of the day's results.</param>
    public void IncreaseCurrencyAndSave(double amount, string source = "gameplay", Element? uiOrigin = null, Vector3 position = default,
        bool showUI = true, bool showInDayStatistics = false)
    {
        if (!double.IsFinite(amount))
        {
            App.Log.Error($"{amount} is not a valid amount of {currency} ({source}).");
            return;
        }
        var before = cents;
        using (StationPreferenceBatch.Begin())
        {
            Save(cents = Bounded(cents + Money.Cents(amount)));
            StationPreferenceBatch.Save();
            Deeds.Tell(new CurrencyFlowed(currency, Money.Dollars(cents - before), source, showInDayStatistics));
        }
        var origin = CurrencyFlowPresentation.ScreenOrigin(uiOrigin) ?? CurrencyFlowPresentation.WorldOrigin(position);
        Changed.Raise(new(Money.Dollars(before), currencyAmount, showUI, origin, uiOrigin));
    }

    /// <summary>Reads the balance again after other code has written it to the store.</summary>
    public void Reload()
    {
        var before = currencyAmount;
        cents = Saved();
        Changed.Raise(new(before, currencyAmount, IsShown: true));
    }

    // Only cash can be negative: if a bill is higher than the cash, a debt remains.
    long Bounded(long amount) => Math.Clamp(amount, currency == Currency.Cash ? -100 * Money.Most : 0, 100 * Money.Most);

    // Energy is a whole number in the saved game.
    long Saved() => Bounded(currency == Currency.Energy ? Money.Cents((double)App.Store.Get(key, start)) : SavedMoney.Read(key, start));

    void Save(long amount)
    {
        if (currency == Currency.Energy)
            App.Store.Set(key, (int)(amount / 100));
        else
            SavedMoney.Write(key, amount);
    }
}
