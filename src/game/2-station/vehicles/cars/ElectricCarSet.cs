using Tollaven.Engine;

namespace Tollaven;

/// <summary>The cars that never stop at a pump.</summary>
public static class ElectricCarSet
{
    const float OnTheStreet = 0.15f;

    public static readonly string[] templates = ["electric_city", "electric_sedan"];

    /// <summary>Now and then a passing car is one of them.</summary>
    public static string? Roll(Chance chance) => chance.Happens(OnTheStreet) ? chance.Pick(templates) : null;
}
