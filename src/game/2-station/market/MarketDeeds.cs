namespace Tollaven;

// Deeds of the market.

public readonly record struct GoodsOrdered(OrderItemData Item);
/// <summary>The player has bought goods or furniture for the boat market.</summary>
public readonly record struct HarbourOrdered;
/// <summary>A tanker is on its way.</summary>
public readonly record struct FuelOrdered(OrderItemData Load);
/// <summary>The player has spent energy to get a delivery at once.</summary>
public readonly record struct DeliveryHurried(bool OfFuel);
/// <summary>The last product of a box went onto a shelf.</summary>
public readonly record struct BoxStocked(OrderItemData Item);
public readonly record struct ShelfRestocked;
/// <param name="Changed">False if the player confirmed the old price.</param>
public readonly record struct PriceSet(OrderItemData Item, bool Changed);
