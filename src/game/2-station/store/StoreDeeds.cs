namespace Tollaven;

// What the store tells of purchases for real money.

public readonly record struct PurchaseBegan(string ProductId, decimal Price, string Currency);
/// <param name="Reason">The store's own word; <see cref="Purchases.Cancelled"/> when the player thought better of it.</param>
public readonly record struct PurchaseFailed(string ProductId, string Reason, decimal Price, string Currency);
/// <summary>The player has it, on disk. The store is told only when all listeners have it down.</summary>
/// <param name="IsPass">The VIP pass, and no pack.</param>
public readonly record struct Purchased(Receipt Receipt, bool IsPass, decimal Price, string Currency);
