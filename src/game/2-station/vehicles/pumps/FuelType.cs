using Tollaven.Engine;

namespace Tollaven;

/// <summary>Green is for boats. Saved games hold these numbers.</summary>
public enum FuelType { Red, Blue, Green }

/// <summary>How the kinds of fuel are told apart.</summary>
public static class FuelTypes
{
    static readonly Colour[] colours = ["#E23F3B", "#2F86E8", "#35B05C"];

    /// <summary>The colour of its nozzle, and of the drop on a car that takes it.</summary>
    public static Colour Colour(this FuelType type) => colours[(int)type];
}
