using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The casino's chips, one wallet for the station and all games.</summary>
/// <param name="exchange">Where they are had for cash.</param>
public sealed class ChipManager(BuyChipsUI exchange) : Singleton<ChipManager>
{
    public const string Key = "Chip";
    /// <summary>What an advert pays.</summary>
    public const int RewardedChips = 100;
    const float Most = 1e9f;

    public float currencyAmount { get; private set; }
    /// <summary>Tells the new balance.</summary>
    public Signal<float> BalanceChanged { get; } = new();
    /// <summary>What the last change came from, for chips that fly.</summary>
    public Element? LastChangeUIOrigin { get; private set; }
    public Vector2? LastChangeScreenOrigin { get; private set; }

    public readonly BuyChipsUI exchange = exchange;

    protected override void Created()
    {
        base.Created();
        ReloadPersistedBalance();
    }

    /// <summary>
    /// Wins or, below zero, bets. What is won is saved before it flies; a game opens a batch to save it, or a bet, with its journal.
    /// </summary>
    public void IncreaseCurrencyAndSave(float addingCurrency, string source = "gameplay", Element? uiOrigin = null)
    {
        SetBalance(currencyAmount + addingCurrency, uiOrigin);
        if (addingCurrency > 0)
            StationPreferenceBatch.Save();
        BalanceChanged.Raise(currencyAmount);
        Deeds.Tell(new CurrencyFlowed("Chips", addingCurrency, source));
    }

    /// <summary>Takes over what another has written to the store.</summary>
    public void ReloadPersistedBalance()
    {
        SetBalance(App.Store.Get(Key, 0f, 0, Most), null);
        BalanceChanged.Raise(currencyAmount);
    }

    /// <summary>Gives chips for an advert.</summary>
    public static void GrantRewardedAd(int amount) => Instance!.IncreaseCurrencyAndSave(amount, "rewarded_ad");

    void SetBalance(float amount, Element? uiOrigin)
    {
        currencyAmount = amount;
        App.Store.Set(Key, amount);
        (LastChangeUIOrigin, LastChangeScreenOrigin) = (uiOrigin, CurrencyFlowPresentation.ScreenOrigin(uiOrigin));
    }
}
