namespace Tollaven;

/// <summary>A piece of furniture stands for the first time: moving it does not count.</summary>
public readonly record struct FurniturePlaced;
