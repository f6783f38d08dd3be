namespace Tollaven;

// What the market tells.

public readonly record struct GoodsOrdered(OrderItemData Item);
/// <summary>An order for the boat market is complete.</summary>
public readonly record struct HarbourOrdered;
/// <summary>A tanker is on its way.</summary>
public readonly record struct FuelOrdered(OrderItemData Load);
/// <summary>The player has spent energy to have a delivery at once.</summary>
public readonly record struct DeliveryHurried(bool OfFuel);
/// <summary>The last piece of a box went onto a shelf.</summary>
public readonly record struct BoxStocked(OrderItemData Item);
public readonly record struct ShelfRestocked;
/// <param name="Changed">The player wanted another than it had.</param>
public readonly record struct PriceSet(OrderItemData Item, bool Changed);
