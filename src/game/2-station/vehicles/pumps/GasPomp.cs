using Tollaven.Engine;

namespace Tollaven;

/// <summary>One of a pump's nozzles.</summary>
public sealed class GasPomp(Node nozzle, Node fitting, FuelType type) : Nozzle(nozzle, fitting, thickness: 0.055f)
{
    public readonly FuelType type = type;
    protected override string TooFar => "Too far from pump.";
}
