using Tollaven.Engine;

namespace Tollaven;

/// <summary>A make of boat: its size, how fast it goes and how it lies in the waves.</summary>
/// <param name="weight">How often it is seen, against the others.</param>
public sealed record BoatKind(string model, float weight, float cruise, float length = 6.6f, float beam = 3)
{
    public float bob { get; init; } = 0.06f;
    public float roll { get; init; } = 2;
    public float pitch { get; init; } = 1;
    public float bowLift { get; init; } = 2;

    public static readonly BoatKind Ferry = new("boat_ferry", 0, 6, 26, 7.6f) { bob = 0.1f, roll = 0.6f, pitch = 0.2f, bowLift = 0 };

    /// <summary>The boats that are small enough for the harbour. All have room for two.</summary>
    public static readonly BoatKind[] Callers =
    [
        new("boat_speed", 3, 10),
        new("boat_fishing", 2.5f, 6.5f) { bowLift = 1 },
        new("boat_rib", 1.5f, 9),
    ];

    public static BoatKind Pick(Chance chance)
    {
        var left = chance.Next() * Callers.Sum(kind => kind.weight);
        return Array.Find(Callers, kind => (left -= kind.weight) <= 0) ?? Callers[0];
    }
}
