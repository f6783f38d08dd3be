using Tollaven.Engine;

namespace Tollaven;

/// <summary>The models of electric cars, which never stop at a pump.</summary>
public static class ElectricCarSet
{
    const float ShareOfTraffic = 0.15f;

    public static readonly string[] templates = ["electric_city", "electric_sedan"];

    /// <summary>Picks the model of a passing car if it should be electric. Null for most cars.</summary>
    public static string? Roll(Chance chance) => chance.Happens(ShareOfTraffic) ? chance.Pick(templates) : null;
}
