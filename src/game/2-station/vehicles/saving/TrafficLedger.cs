using System.Globalization;

namespace Tollaven;

/// <summary>
/// How much fuel each customer's car got, and whether it is paid for. The ledger is kept in the store and saved in the same write as money
/// and fuel. So it is still right after a crash, when the traffic file may be older or newer.
/// The format is "43|41:9;42:14 p": the next car's id, then the id and litres of each car, and "p" if they are paid.
/// </summary>
public sealed record TrafficLedger(int NextId, Dictionary<int, (int Litres, bool Paid)> Entries)
{
    const string Key = "StationTraffic.Ledger.v1";

    public static void Write(int nextId, IEnumerable<Car> customers)
    {
        var cars = customers.Select(car => $"{car.id}:{car.currentFuelAmount}{(car.isLeaving ? " p" : "")}");
        Game.Store.Set(Key, $"{nextId}|{string.Join(';', cars)}");
        StationPreferenceBatch.SaveSoon();
    }

    /// <summary>Reads the ledger from the store. Null if there is none.</summary>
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

        static int? Number(string text) =>
            int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : null;
    }

    /// <summary>
    /// Corrects a car from the traffic file. Returns null if the car has left since the file was written. A car that is newer than the
    /// ledger has no fuel yet.
    /// </summary>
    public SavedTraffic.SavedCar? Correct(SavedTraffic.SavedCar car) =>
        Entries.TryGetValue(car.id, out var entry) ? car with { currentFuelAmount = entry.Litres, isLeaving = entry.Paid }
        : car.id >= NextId ? car with { currentFuelAmount = 0, isLeaving = false }
        : null;
}
