namespace Tollaven.Play;

sealed class VehiclesFacts : IFacts
{
    public Fact[] All =>
    [
        new("nozzle", _ => ActiveSet<Pump>.First(pump => pump.currentCar is { WantsFuel: true, fuelPlace.gasPomp: null })
            ?.currentCar!.fuelPlace!.type.ToString() ?? ""),
        new("drivers", _ => CarManager.Instance!.Cars.Count(car => car.driver != null)),
        new("tanker", _ => FuelManager.Instance!.truck.GetTruckState),
        new("cars", _ => CarManager.Instance!.Cars.Count),
    ];
}
