namespace Tollaven;

/// <summary>The store's confirmation that something was paid for.</summary>
public sealed record Receipt(string ProductId, string TransactionId)
{
    public int Quantity { get; init; } = 1;
    /// <summary>The end of the time that was paid for. Only for subscriptions.</summary>
    public DateTime EndUtc { get; init; }
    public bool IsRenewal { get; init; }
    /// <summary>The store's signed receipt, if it provides one.</summary>
    public string Proof { get; init; } = "";
}

/// <summary>Takes payments. <c>Purchases</c> gives players what they paid for.</summary>
public interface IStoreService
{
    /// <summary>The store's name, as it is written in its signed receipts.</summary>
    string Name { get; }
    /// <summary>The currency of the prices, such as "USD".</summary>
    string Currency { get; }
    /// <summary>True if subscriptions renew until the player cancels them.</summary>
    bool Renews { get; }
    /// <summary>The price to show on the button. Empty if the product is not available.</summary>
    string Price(string productId);
    decimal PriceAmount(string productId);
    /// <summary>
    /// Asks the player to pay. Then calls back with a short reason if nothing was bought, or with null if there is a receipt. The receipt
    /// is then in <see cref="Unconfirmed"/>.
    /// </summary>
    void Purchase(string productId, Action<string?> ended);
    /// <summary>Receipts for purchases that the player has not received yet. They survive a restart.</summary>
    IReadOnlyList<Receipt> Unconfirmed { get; }
    /// <summary>Call this once the purchased goods are saved on disk.</summary>
    void Confirm(Receipt receipt);
}
