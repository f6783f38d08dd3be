using Tollaven.Engine;

namespace Tollaven;

/// <summary>A balance that is kept under a key.</summary>
public abstract class CurrencyBaseManager(string key) : Component
{
    public float currencyAmount;

    protected void InitializeCurrency()
    {
        currencyAmount = App.Store.Get(key, 0f);
        App.Store.Set(key, currencyAmount);
    }

    /// <summary>Changes and stores the balance, and tells nobody.</summary>
    public virtual void IncreaseCurrencyAndSave(float addingCurrency)
    {
        currencyAmount += addingCurrency;
        App.Store.Set(key, currencyAmount);
    }
}
