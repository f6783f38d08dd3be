namespace Tollaven.Play;

sealed class VehiclesFacts : IFacts
{
    public Fact[] All =>
    [
        new("nozzle", _ => ActiveSet<Pump>.First(pump => pump.currentCar is { WantsFuel: true, fuelPlace.gasPomp: null })
            ?.currentCar!.fuelPlace!.type.ToString() ?? ""),
        new("drivers", _ => The.Traffic.Cars.Count(car => car.driver != null)),
        new("tanker", _ => The.Fuel.truck.GetTruckState),
        new("cars", _ => The.Traffic.Cars.Count),
    ];
}
