using Tollaven.Engine;

namespace Tollaven;

/// <summary>Saves the customers' cars and their drivers, and brings them back after a restart.</summary>
sealed class TrafficSaveLoad(CarManager traffic, List<Car> customers) : Component
{
    const double SavesAfter = 0.5, SavesEvery = 10;

    int nextId = 1;
    Delay? saving;

    /// <summary>True once the saved cars are back. Nothing is written before that, or cars would be missing in the saved game.</summary>
    public bool IsRestored { get; private set; }

    public int TakeId() => nextId++;

    public void Restore()
    {
        Node.Every(SavesEvery, SaveWhileBusy);
        App.FocusChanged.Add(SaveOnLeaving);
        App.PauseChanged.Add(SaveOnLeaving);
        try
        {
            RestoreTraffic();
        }
        finally
        {
            IsRestored = true;
        }
    }

    protected override void Destroyed()
    {
        WriteFile();
        App.FocusChanged.Remove(SaveOnLeaving);
        App.PauseChanged.Remove(SaveOnLeaving);
    }

    public void WriteLedger()
    {
        if (IsRestored)
            TrafficLedger.Write(nextId, customers);
    }

    public void SaveSoon()
    {
        if (!IsRestored || App.IsQuitting || saving is { IsSet: true })
            return;
        saving = After(SavesAfter, () =>
        {
            WriteFile();
            StationPreferenceBatch.Save();
        });
    }

    void SaveWhileBusy()
    {
        if (customers.Count > 0)
            WriteFile();
    }

    void SaveOnLeaving(bool _) => WriteFile();

    void WriteFile()
    {
        if (IsRestored)
            SavedTraffic.Of(customers).Write();
    }

    void RestoreTraffic()
    {
        var (file, ledger) = (SavedTraffic.Read(), TrafficLedger.Read());
        foreach (var saved in file.cars.DistinctBy(car => car.id))
        {
            nextId = Math.Max(nextId, saved.id + 1);
            if ((ledger == null ? saved : ledger.Correct(saved)) is { } car &&
                traffic.Roads.FirstOrDefault(road => road.id == car.road) is { stops.Length: > 0, Node.IsActive: true } road &&
                !IsSecondAtStop(car, road))
                BringBack(car, road);
        }
        foreach (var driver in file.customers)
        {
            if (customers.Find(car => car.id == driver.car) is { fuelPlace.WaitingForPaymentCustomer: true, lastPump: not null } car)
                car.StandInLine();
        }
        traffic.Rules.Separate();

        // Fuel goes back into the tanks if its car couldn't be restored, because nobody will pay for it.
        using var _ = StationPreferenceBatch.Begin();
        foreach (var (id, (litres, paid)) in ledger?.Entries ?? [])
        {
            if (!paid && !customers.Exists(car => car.id == id))
                The.Fuel.AddFuel(litres);
        }
        nextId = Math.Max(nextId, ledger?.NextId ?? 0);
        TrafficLedger.Write(nextId, customers);
    }

    /// <summary>
    /// True if the car had reached its stop. If the traffic file is older than the ledger, it may still show the car on its way in, but a
    /// car that got fuel must have been at the pump.
    /// </summary>
    static bool HasArrived(SavedTraffic.SavedCar saved, Road road) =>
        road.isFuelPath && (saved.isPaused || saved.currentFuelAmount > 0) || saved.distance >= CarManager.ServiceStop(road);

    bool IsSecondAtStop(SavedTraffic.SavedCar saved, Road road) => !saved.isLeaving && HasArrived(saved, road) &&
        customers.Exists(car =>
            !car.isLeaving && car.pathFollower.road == road && car.pathFollower.distanceTravelled >= CarManager.ServiceStop(road));

    void BringBack(SavedTraffic.SavedCar saved, Road road)
    {
        var isKnown = CarManager.templates.Contains(saved.template)
            || !road.isFuelPath && ElectricCarSet.templates.Contains(saved.template);
        var car = Car.Make(isKnown ? saved.template : CarManager.templates[0],
            Math.Clamp(saved.driver, 0, Townspeople.Looks.Length - 1), passing: false);
        (car.id, car.currentFuelAmount) = (saved.id, Math.Clamp(saved.currentFuelAmount, 0, CarManager.MostFuel));
        car.needFuelAmount = road.isFuelPath ? Math.Clamp(saved.needFuelAmount, 1, CarManager.MostFuel) : 0;
        car.unitPrice = FuelManager.IsPrice(saved.unitPrice) ? saved.unitPrice : FuelManager.GetFuelUnitPrice();
        car.fuelPlace?.type = saved.type == FuelType.Blue ? FuelType.Blue : FuelType.Red;
        traffic.Place(car, road, HasArrived(saved, road) ? MathF.Max(saved.distance, CarManager.ServiceStop(road)) : saved.distance);
        car.paint = CarPaint.Apply(car.Node, saved.paint);
        if (!saved.isLeaving)
            road.service?.Restore(car, saved);
        if (saved.isLeaving || !road.isFuelPath && car.visit == null)
            car.Leave();
        else
        {
            car.pathFollower.stop = CarManager.ServiceStop(road);
            if (car.pathFollower.distanceTravelled >= CarManager.ServiceStop(road))
                car.pathFollower.Roll();
        }
    }
}
