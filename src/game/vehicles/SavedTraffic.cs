using System.Globalization;
using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The customers' cars and their drivers in the fuel lines, as they stand in a file of their own.</summary>
public sealed record SavedTraffic(int version, SavedTraffic.SavedCar[] cars, SavedTraffic.SavedDriver[] customers)
{
    const int Version = 1;

    public sealed record SavedCar(int id, string template, int paint, string road, float distance, bool isPaused, int driver, FuelType type,
        int needFuelAmount, int currentFuelAmount, float unitPrice, bool isLeaving);

    /// <summary>The first in line has place 1.</summary>
    public sealed record SavedDriver(int car, int place);

    static readonly SavedTraffic none = new(Version, [], []);

    public static string PathIn(string folder) => Path.Combine(folder, "StationTraffic.json");

    public static SavedTraffic Of(IEnumerable<Car> customers) => new(Version,
        [.. customers.Select(car => new SavedCar(car.id, car.template, car.paint, car.pathFollower.road!.id, car.pathFollower.distanceTravelled,
            car.pathFollower.isPaused, car.driverIndex, car.fuelPlace!.type, car.needFuelAmount, car.currentFuelAmount, car.unitPrice, car.isLeaving))],
        [.. customers.Where(car => car is { driver: not null, isLeaving: false })
            .Select(car => new SavedDriver(car.id, car.lastPump!.paymentLine.customers.IndexOf(car.driver!) + 1)).OrderBy(driver => driver.place)]);

    public void Write() => AtomicSaveFile.TryWriteAllText(PathIn(Game.App.Folder), JsonSerializer.Serialize(this));

    /// <summary>Nobody, when neither the file nor its backup can be read.</summary>
    public static SavedTraffic Read() =>
        AtomicSaveFile.TryReadAllText(PathIn(Game.App.Folder), text => Parse(text) != null, out var json) ? Parse(json!)! : none;

    static SavedTraffic? Parse(string json)
    {
        try
        {
            return JsonSerializer.Deserialize<SavedTraffic>(json) is { cars: { } cars, customers: { } drivers } saved
                && !cars.Contains(null) && !drivers.Contains(null) ? saved : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}

/// <summary>
/// What each car got, and whether it is paid for. It lies in the store and changes together with money and fuel, so after a crash it is right
/// where the file may be older or newer. Written as "43|41:9;42:14 p": the next car's number, then number, litres and "paid" of each.
/// </summary>
public sealed record TrafficLedger(int NextId, Dictionary<int, (int Litres, bool Paid)> Entries)
{
    const string Key = "StationTraffic.Ledger.v1";

    public static void Write(int nextId, IEnumerable<Car> customers)
    {
        Game.Store.Set(Key, $"{nextId}|{string.Join(';', customers.Select(car => $"{car.id}:{car.currentFuelAmount}{(car.isLeaving ? " p" : "")}"))}");
        StationPreferenceBatch.SaveSoon();
    }

    /// <summary>Null when there is none.</summary>
    public static TrafficLedger? Read()
    {
        if (Game.Store.Get(Key, "").Split('|') is not [var next, var entries] || Number(next) is not { } nextId)
            return null;
        var ledger = new TrafficLedger(nextId, []);
        foreach (var entry in entries.Split(';'))
        {
            if (entry.Split(':', ' ') is [var car, var got, .. var marks] && Number(car) is { } id && Number(got) is { } litres)
                ledger.Entries[id] = (litres, marks is ["p"]);
        }
        return ledger;

        static int? Number(string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : null;
    }

    /// <summary>A car of the file as it really stands. Null when it has paid and gone since.</summary>
    public SavedTraffic.SavedCar? Correct(SavedTraffic.SavedCar car) =>
        Entries.TryGetValue(car.id, out var entry) ? car with { currentFuelAmount = entry.Litres, isLeaving = entry.Paid }
        : car.id >= NextId ? car with { currentFuelAmount = 0, isLeaving = false }
        : null;
}
