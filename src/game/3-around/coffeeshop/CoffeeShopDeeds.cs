namespace Tollaven;

// What the coffee shop tells.

/// <param name="Station">The key of what has got another star.</param>
/// <param name="LevelUp">With it the whole shop has reached this level.</param>
public readonly record struct CoffeeShopUpgraded(string Station, int Level, bool LevelUp);
public readonly record struct RentTaken;
