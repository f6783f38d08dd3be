namespace Tollaven;

/// <summary>For the first time: moving it does not count.</summary>
public readonly record struct FurniturePlaced;
