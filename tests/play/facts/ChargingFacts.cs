namespace Tollaven.Play;

sealed class ChargingFacts : IFacts
{
    static EvChargingBay[] Bays => EvChargingStation.Active?.bays ?? [];

    public Fact[] All =>
    [
        new("charges", _ => EvChargingStation.Active?.Charges ?? 0),
        new("chargers", _ => Bays.Count(bay => bay.IsOpen)),
        // The phase of the car at the first charger.
        new("electric", _ => Bays.LastOrDefault()?.Current?.phase.ToString() ?? "none"),
    ];
}
