using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The casino's chips, one wallet for the station and all games.</summary>
public sealed class ChipManager() : CurrencyBaseManager(Key)
{
    public const string Key = "Chip";

    static ChipManager? instance;
    public static ChipManager? Instance => instance.Alive();

    /// <summary>Tells the new balance.</summary>
    public Signal<float> BalanceChanged { get; } = new();
    /// <summary>What the last change came from, for chips that fly.</summary>
    public Element? LastChangeUIOrigin { get; private set; }
    public Vector2? LastChangeScreenOrigin { get; private set; }

    /// <summary>The wallet; a new one where there is none yet.</summary>
    public static ChipManager EnsureSharedWallet(Node owner) =>
        Instance ?? owner.Add(new Node("Shared chip wallet")).Add(new ChipManager());

    protected override void Created()
    {
        if (Instance is { } first && first != this)
        {
            App.Log.Error($"Multiple singletons found for script {Node.Name}");
            Node.Destroy();
            return;
        }
        instance = this;
        InitializeCurrency();
    }

    /// <summary>
    /// Wins or, below zero, bets. What is won is saved before it flies; a game opens a batch to save it, or a bet, with its journal.
    /// </summary>
    public void IncreaseCurrencyAndSave(float addingCurrency, string source, Element? uiOrigin = null)
    {
        ComesFrom(uiOrigin);
        base.IncreaseCurrencyAndSave(addingCurrency);
        if (addingCurrency > 0)
            StationPreferenceBatch.Save();
        BalanceChanged.Raise(currencyAmount);
        JourneyAnalytics.Flow("Chips", addingCurrency, source);
    }

    public override void IncreaseCurrencyAndSave(float addingCurrency) => IncreaseCurrencyAndSave(addingCurrency, "gameplay");

    /// <summary>Takes over what another has written to the store.</summary>
    public void ReloadPersistedBalance(Element? uiOrigin = null)
    {
        ComesFrom(uiOrigin);
        InitializeCurrency();
        BalanceChanged.Raise(currencyAmount);
    }

    /// <summary>For a gift that is written already: shows it in the wallet, if there is one, and reports it.</summary>
    public static void PublishGrant(float amount, string source)
    {
        Instance?.ReloadPersistedBalance();
        JourneyAnalytics.Flow("Chips", amount, source);
    }

    /// <summary>Chips for a video: saved at once, whether the wallet is in sight or not.</summary>
    public static void GrantRewardedAd(int amount)
    {
        if (amount < 1)
            return;
        Game.Store.Set(Key, Stored(Key) + amount);
        StationPreferenceBatch.Save();
        PublishGrant(amount, "rewarded_ad");
    }

    void ComesFrom(Element? uiOrigin) =>
        (LastChangeUIOrigin, LastChangeScreenOrigin) = (uiOrigin, CurrencyFlowPresentation.ScreenOrigin(uiOrigin));
}
