using Tollaven.Engine;

namespace Tollaven;

/// <summary>A make of boat: its size, how fast it goes and how it lies in the waves.</summary>
/// <param name="weight">How often this kind is seen, in proportion to the other kinds.</param>
public sealed record BoatKind(string model, int weight, float cruise, float length = 6.6f, float beam = 3)
{
    public float bob { get; init; } = 0.06f;
    public float roll { get; init; } = 2;
    public float pitch { get; init; } = 1;
    public float bowLift { get; init; } = 2;

    public static readonly BoatKind Ferry = new("boat_ferry", 0, 6, 26, 7.6f) { bob = 0.1f, roll = 0.6f, pitch = 0.2f, bowLift = 0 };

    /// <summary>The boats that are small enough for the harbour. All have room for two.</summary>
    public static readonly BoatKind[] Callers =
    [
        new("boat_speed", 6, 10),
        new("boat_fishing", 5, 6.5f) { bowLift = 1 },
        new("boat_rib", 3, 9),
    ];

    public static BoatKind Pick(Chance chance) => WeightedRandom.Pick(Callers, kind => kind.weight, chance)!;
}
