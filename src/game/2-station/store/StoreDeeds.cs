namespace Tollaven;

// Deeds of purchases for real money.

public readonly record struct PurchaseBegan(string ProductId, decimal Price, string Currency);
/// <param name="Reason">The reason that the store gives, or <see cref="Purchases.Cancelled"/> if the player cancelled.</param>
public readonly record struct PurchaseFailed(string ProductId, string Reason, decimal Price, string Currency);
/// <summary>
/// The player has the product, and it is saved. The receipt is only confirmed after all listeners have handled this event.
/// </summary>
/// <param name="IsPass">True for the VIP pass, false for a pack.</param>
public readonly record struct Purchased(Receipt Receipt, bool IsPass, decimal Price, string Currency);
