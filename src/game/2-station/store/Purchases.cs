using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Handles purchases from the click to the goods. The store keeps a receipt until it is confirmed. The goods and a marker for the receipt
/// are saved in a single write, and only then is the receipt confirmed. So the goods arrive exactly once, whenever the game ends.
/// </summary>
public sealed class Purchases : Singleton<Purchases>
{
    public const string Cancelled = "UserCancelled";

    const double RetrySeconds = 1;

    readonly Throttle tries = new(RetrySeconds);
    /// <summary>The product that the player is buying. Null once they have it or have cancelled.</summary>
    string? requested;

    /// <summary>Raised when a purchase begins or ends, and when the store opens or closes.</summary>
    public static Signal Changed { get; } = Game.Signal();

    /// <summary>
    /// Calls the function now and after each change. It is never removed, so it must belong to something that exists as long as the
    /// station.
    /// </summary>
    public static void Follow(Action update)
    {
        Changed.Add(update);
        update();
    }

    public static bool IsUnderWay => Active?.requested != null;

    public static bool CanSell(string productId) =>
        Services.Store.PriceAmount(productId) > 0 && !StationProductCatalog.IsOwned(StationProductCatalog.Find(productId));

    public static bool CanBuy(string productId) => !IsUnderWay && CanSell(productId);

    /// <summary>Asks the store for a product. Does nothing if it can't be bought.</summary>
    public static void Buy(string productId)
    {
        if (!CanBuy(productId) || Active is not { } purchases)
            return;
        purchases.requested = productId;
        var (price, currency) = (Services.Store.PriceAmount(productId), Services.Store.Currency);
        Deeds.Tell(new PurchaseBegan(productId, price, currency));
        Changed.Raise();
        Services.Store.Purchase(productId, failure =>
        {
            purchases.tries.Reset();
            if (failure != null)
                purchases.Fail(productId, failure);
        });
    }

    void Fail(string productId, string reason)
    {
        requested = null;
        Deeds.Tell(new PurchaseFailed(productId, reason, Services.Store.PriceAmount(productId), Services.Store.Currency));
        Changed.Raise();
    }

    protected override void Update()
    {
        if (Services.Store.Unconfirmed.Count == 0 || !StationOpening.StationReady || !tries.Allows(App.Real))
            return;
        foreach (var receipt in Services.Store.Unconfirmed.ToArray())
            HandOver(receipt);
    }

    void HandOver(Receipt receipt)
    {
        var isRequested = receipt.ProductId == requested;
        // Cleared even if the goods can't be handed over yet. The receipt waits, and the player can use the store meanwhile.
        if (isRequested)
            requested = null;
        var isPass = VipPlan.Find(receipt.ProductId) != null;
        var granted = isPass
            ? StationVip.GrantPlan(receipt, isRequested)
            : StationProductCatalog.Grant(receipt.ProductId, receipt.TransactionId, receipt.Quantity);
        if (granted && App.Store.Save())
        {
            Deeds.Tell(new Purchased(receipt, isPass, Services.Store.PriceAmount(receipt.ProductId), Services.Store.Currency));
            Services.Store.Confirm(receipt);
            SoundManager.PlayEffect(Sounds.purchase);
        }
        Changed.Raise();
    }
}
