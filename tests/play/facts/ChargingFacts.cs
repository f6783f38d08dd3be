namespace Tollaven.Play;

sealed class ChargingFacts : IFacts
{
    static EvChargingBay[] Bays => EvChargingStation.Active?.bays ?? [];

    public Fact[] All =>
    [
        new("charges", _ => EvChargingStation.Active?.Charges ?? 0),
        new("chargers", _ => Bays.Count(bay => bay.IsOpen)),
        // What the car in the first charger's bay is about.
        new("electric", _ => Bays.LastOrDefault()?.Current?.phase.ToString() ?? "none"),
    ];
}
