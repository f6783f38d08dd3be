namespace Tollaven;

/// <summary>The store's word that something was paid for.</summary>
public sealed record Receipt(string ProductId, string TransactionId)
{
    public int Quantity { get; init; } = 1;
    /// <summary>For a subscription, when the time that was paid for is over.</summary>
    public DateTime EndUtc { get; init; }
    public bool IsRenewal { get; init; }
    /// <summary>The store's signed account of it, if it gives one.</summary>
    public string Proof { get; init; } = "";
}

/// <summary>Takes the player's money. What he gets for it is the business of Purchases.</summary>
public interface IStoreService
{
    /// <summary>The store's name, as it stands in its receipts.</summary>
    string Name { get; }
    /// <summary>The currency of its prices: "USD".</summary>
    string Currency { get; }
    /// <summary>A subscription goes on until the player cancels it.</summary>
    bool Renews { get; }
    /// <summary>A product's price as it stands on the button; empty when it can't be had.</summary>
    string Price(string productId);
    decimal PriceAmount(string productId);
    /// <summary>Asks the player, and tells in a word why nothing came of it; null when the receipt is among the unconfirmed.</summary>
    void Purchase(string productId, Action<string?> ended);
    /// <summary>Receipts for what is paid for and not yet handed over. They outlast the game.</summary>
    IReadOnlyList<Receipt> Unconfirmed { get; }
    /// <summary>The player has what he paid for, on disk.</summary>
    void Confirm(Receipt receipt);
}
