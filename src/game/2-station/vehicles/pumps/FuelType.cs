using Tollaven.Engine;

namespace Tollaven;

/// <summary>Green is for boats. Saved games contain these numbers.</summary>
public enum FuelType { Red, Blue, Green }

/// <summary>The colours of the fuel types.</summary>
public static class FuelTypes
{
    static readonly Colour[] colours = ["#E23F3B", "#2F86E8", "#35B05C"];

    /// <summary>The colour of this fuel's nozzle, and of the drop on cars that need it.</summary>
    public static Colour Colour(this FuelType type) => colours[(int)type];
}
