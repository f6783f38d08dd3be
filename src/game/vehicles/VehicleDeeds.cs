namespace Tollaven;

/// <summary>With fuel or with power; boats, too.</summary>
public readonly record struct VehicleFilled;
