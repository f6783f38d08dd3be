using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The way from a click to the goods. The store keeps a receipt until it is confirmed; a grant is one write that knows its receipt
/// again; and only a grant that is on disk is confirmed. So whenever the game ends, what was paid for arrives once.
/// </summary>
public sealed class Purchases : Singleton<Purchases>
{
    public const string Cancelled = "UserCancelled";

    const double TryAgain = 1;

    readonly Throttle tries = new(TryAgain);
    /// <summary>What the player has asked for, until he has it or has thought better of it.</summary>
    string? requested;

    /// <summary>A purchase began or ended, or the store opened or closed: cards should look anew.</summary>
    public static Signal Changed { get; } = Game.Signal();

    /// <summary>Now and after each change, for those who stay as long as the station.</summary>
    public static void Follow(Action look)
    {
        Changed.Add(look);
        look();
    }

    public static bool IsUnderWay => Active?.requested != null;

    public static bool CanSell(string productId) =>
        Services.Store.PriceAmount(productId) > 0 && !StationProductCatalog.IsOwned(StationProductCatalog.Find(productId));

    public static bool CanBuy(string productId) => !IsUnderWay && CanSell(productId);

    /// <summary>Asks the store for a product. Nothing happens while it can't be bought.</summary>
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
        // Also when it is refused: the receipt waits, and the shop is free meanwhile.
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
