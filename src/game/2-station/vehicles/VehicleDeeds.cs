namespace Tollaven;

/// <summary>A vehicle was filled, with fuel or with power; boats, too.</summary>
public readonly record struct VehicleFilled;
