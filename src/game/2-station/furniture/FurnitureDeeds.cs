namespace Tollaven;

/// <summary>The player has placed a new piece of furniture. Moving one doesn't count.</summary>
public readonly record struct FurniturePlaced;
