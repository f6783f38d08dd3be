using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>How much the player has of one currency. Whatever comes or goes of it passes here, and is counted in hundredths.</summary>
/// <param name="key">The amount in the saved game.</param>
/// <param name="start">What a new game begins with.</param>
public sealed class CurrencyBaseManager(Currency currency, string key, int start) : Component
{
    public const string ChipsKey = "Chip";

    long cents;

    public static CurrencyBaseManager OfCash() => new(Currency.Cash, "Money", start: 40);
    public static CurrencyBaseManager OfEnergy() => new(Currency.Energy, "Energy", start: 20);
    public static CurrencyBaseManager OfChips() => new(Currency.Chips, ChipsKey, start: 0);

    public double currencyAmount => Money.Dollars(cents);
    /// <summary>Told after the change is saved, for those who show it.</summary>
    public Signal<BalanceChange> Changed { get; } = new();

    /// <summary>Whoever spends asks first.</summary>
    public bool CanPay(double price) => Missing(price) == 0;
    public double Missing(double price) => Money.Dollars(Math.Max(0, Money.Cents(price) - cents));

    protected override void Created() => Save(cents = Saved());

    /// <summary>Earns or, below zero, spends. It is saved before anything is seen to fly.</summary>
    /// <param name="source">For what, in a word: it tells the tasks and the reports.</param>
    /// <param name="uiOrigin">The button it comes from, if it was one.</param>
    /// <param name="position">Where in the world it comes from; zero is nowhere.</param>
    /// <param name="showUI">The HUD shows how it comes or goes.</param>
    /// <param name="showInDayStatistics">It counts for the day's results.</param>
    public void IncreaseCurrencyAndSave(double amount, string source = "gameplay", Element? uiOrigin = null, Vector3 position = default,
        bool showUI = true, bool showInDayStatistics = false)
    {
        if (!double.IsFinite(amount))
        {
            App.Log.Error($"{amount} is no amount of {currency} ({source}).");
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

    /// <summary>Takes over what another has written to the store.</summary>
    public void Reload()
    {
        var before = currencyAmount;
        cents = Saved();
        Changed.Raise(new(before, currencyAmount, IsShown: true));
    }

    // A bill that was more than the cash leaves a debt.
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
