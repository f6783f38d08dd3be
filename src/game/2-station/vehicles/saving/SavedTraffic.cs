using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The contents of the traffic file: the customers' cars, and the drivers who queue to pay for fuel.</summary>
public sealed record SavedTraffic(int version, SavedTraffic.SavedCar[] cars, SavedTraffic.SavedDriver[] customers)
{
    const int Version = 1;

    public sealed record SavedCar(int id, string template, int paint, string road, float distance, bool isPaused, int driver, FuelType type,
        int needFuelAmount, int currentFuelAmount, float unitPrice, bool isLeaving,
        int washStage = 0, float washFoam = 0, float washRinse = 0);

    /// <summary>A driver who queues to pay. The first in the queue has place 1.</summary>
    public sealed record SavedDriver(int car, int place);

    static readonly SavedTraffic none = new(Version, [], []);

    public static string PathIn(string folder) => Path.Combine(folder, "StationTraffic.json");

    public static SavedTraffic Of(IEnumerable<Car> customers) => new(Version,
        [.. customers.Select(Of)],
        [.. customers.Where(car => car is { driver: not null, isLeaving: false })
            .Select(car => new SavedDriver(car.id, car.lastPump!.paymentLine.customers.IndexOf(car.driver!) + 1))
            .OrderBy(driver => driver.place)]);

    static SavedCar Of(Car car)
    {
        var follower = car.pathFollower;
        var saved = new SavedCar(car.id, car.template, car.paint, follower.road!.id, follower.distanceTravelled, follower.isPaused,
            car.driverIndex, car.fuelPlace?.type ?? default, car.needFuelAmount, car.currentFuelAmount, car.unitPrice, car.isLeaving);
        return car.visit?.Save(saved) ?? saved;
    }

    public void Write() => SaveQueue.Add(PathIn(Game.App.Folder), JsonSerializer.SerializeToUtf8Bytes(this));

    /// <summary>Reads the traffic file. There are no cars if neither the file nor its backup can be read.</summary>
    public static SavedTraffic Read() =>
        AtomicSaveFile.TryReadAllText(PathIn(Game.App.Folder), text => Parse(text) != null, out var json) ? Parse(json!)! : none;

    static SavedTraffic? Parse(string json) =>
        SavedJson.Read<SavedTraffic>(json) is { cars: { } cars, customers: { } drivers } saved
        && !cars.Contains(null) && !drivers.Contains(null) ? saved : null;
}
