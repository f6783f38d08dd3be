using System.Globalization;

namespace Tollaven;

/// <summary>
/// What each car got, and whether it is paid for. It lies in the store and changes together with money and fuel, so after a crash it is
/// right where the file may be older or newer.
/// Written as "43|41:9;42:14 p": the next car's number, then number, litres and "paid" of each.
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

    /// <summary>The ledger in the store; null when there is none.</summary>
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

    /// <summary>A car of the file as it really stands. Null when it has paid and gone since.</summary>
    public SavedTraffic.SavedCar? Correct(SavedTraffic.SavedCar car) =>
        Entries.TryGetValue(car.id, out var entry) ? car with { currentFuelAmount = entry.Litres, isLeaving = entry.Paid }
        : car.id >= NextId ? car with { currentFuelAmount = 0, isLeaving = false }
        : null;
}
