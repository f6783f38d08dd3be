using Tollaven.Engine;

namespace Tollaven;

/// <summary>A balance that is kept under a key.</summary>
public abstract class CurrencyBaseManager(string key) : Component
{
    const float Most = 1e9f;

    public float currencyAmount;

    protected static float Stored(string key) => Game.Store.Get(key, 0f, 0, Most);

    protected void InitializeCurrency()
    {
        currencyAmount = Stored(key);
        App.Store.Set(key, currencyAmount);
    }

    /// <summary>Changes and stores the balance, and tells nobody.</summary>
    public virtual void IncreaseCurrencyAndSave(float addingCurrency)
    {
        currencyAmount += addingCurrency;
        App.Store.Set(key, currencyAmount);
    }
}
