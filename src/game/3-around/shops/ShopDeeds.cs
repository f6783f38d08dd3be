namespace Tollaven;

// The deeds of the rented shops.

/// <param name="Shop">The id of the shop.</param>
/// <param name="Station">The key of the renovated part of the shop, such as "Counter".</param>
/// <param name="Level">The level of the whole shop.</param>
/// <param name="LevelUp">True if the shop reached this level with this star.</param>
public readonly record struct ShopUpgraded(string Shop, string Station, int Level, bool LevelUp);
public readonly record struct RentTaken;
