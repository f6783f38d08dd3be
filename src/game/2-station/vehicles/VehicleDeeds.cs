namespace Tollaven;

/// <summary>A car or a boat is full of fuel, or an electric car is fully charged.</summary>
public readonly record struct VehicleFilled;
