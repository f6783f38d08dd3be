using Tollaven.Engine;

namespace Tollaven;

/// <summary>A kind of boat, with its size, its speed and how it moves on the waves.</summary>
/// <param name="weight">How often this kind appears, relative to the other kinds.</param>
/// <param name="cruise">Usual speed in metres per second.</param>
public sealed record BoatKind(string model, int weight, float cruise, float length = 6.6f, float beam = 3)
{
    public float bob { get; init; } = 0.06f;
    public float roll { get; init; } = 2;
    public float pitch { get; init; } = 1;
    public float bowLift { get; init; } = 2;

    public static readonly BoatKind Ferry = new("boat_ferry", 0, 6, 26, 7.6f) { bob = 0.1f, roll = 0.6f, pitch = 0.2f, bowLift = 0 };

    /// <summary>The boats that are small enough for the harbour. Each has room for two people.</summary>
    public static readonly BoatKind[] Callers =
    [
        new("boat_speed", 6, 10),
        new("boat_fishing", 5, 6.5f) { bowLift = 1 },
        new("boat_rib", 3, 9),
    ];

    public static BoatKind Pick(Chance chance) => WeightedRandom.Pick(Callers, kind => kind.weight, chance)!;
}
