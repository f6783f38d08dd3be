using System.Numerics;
using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Sends customers to the pumps, keeps the street alive, and remembers who is at the station.</summary>
public sealed class CarManager(IReadOnlyList<Road> roads, Road[] streets, TrafficRules rules) : Singleton<CarManager>
{
    const string SaveKey = "StationTraffic";
    const double SaveEvery = 10;
    const int MostPassing = 5;
    const float Electric = 0.15f; // of those that only pass
    const int LeastFuel = 8, MostFuel = 16; // litres a customer wants
    const float EntryRoom = 12;
    const float HiddenBefore = 25, FromCamera = 15;

    /// <summary>Customers' cars. The first is the one that new players meet first.</summary>
    public static readonly string[] templates = ["hatchback", "sedan", "city", "estate", "pickup", "van", "convertible"];
    static readonly string[] electricTemplates = ["electric_city", "electric_sedan"];

    /// <summary>A customer's car as it is written down. Its litres are saved with those in the tanks, so they always add up.</summary>
    sealed record SavedCar(string Template, int Paint, int Driver, string Road, float Distance, bool IsPaused, FuelType Type,
        int Need, int Litres, float UnitPrice, bool IsLeaving, int Place);

    readonly List<Car> cars = [];
    readonly List<Road> called = [];
    double nextCustomer, lastCustomer;
    double drySince = -1;

    public TrafficRules Rules => rules;
    public IReadOnlyList<Road> Roads => roads;
    public IReadOnlyList<Car> Cars => cars;
    /// <summary>Everybody who was at the station is back. Comes always, whatever the saved game looks like.</summary>
    public bool PersistenceReady { get; private set; }

    Chance Chance => App.Random("traffic");

    static DayNightCycle Day => SimulationSceneComponents.Instance!.dayNightCycle;

    public bool HasCarAwaitingService => cars.Exists(car => car.AwaitsService);
    public void CollectCarsAwaitingService(List<Car> list) => list.AddRange(cars.Where(car => car.AwaitsService));

    protected override void Started()
    {
        try
        {
            RestoreTraffic();
        }
        catch (Exception problem) when (problem is JsonException or NotSupportedException)
        {
            App.Log.Warning($"The saved traffic can't be read and is left behind: {problem.Message}");
        }
        finally
        {
            PersistenceReady = true;
        }
        for (var i = 0; i < 3; i++)
        {
            var (street, from) = (streets[i % streets.Length], Chance.Between(0.2f, 0.7f) * streets[0].Length);
            if (IsFree(street, from))
                SpawnPassing(street, from);
        }
        foreach (var street in streets)
            Run(KeepAlive(street));
        nextCustomer = Clock.Now + 3;
        Node.Every(1, SendCustomers);
        Node.Every(SaveEvery, SaveTraffic);
        App.Quitting.Add(SaveTraffic);
    }

    protected override void Destroyed() => App.Quitting.Remove(SaveTraffic);

    // the street

    IEnumerator<Wait> KeepAlive(Road street)
    {
        while (true)
        {
            yield return Wait.Seconds(Chance.Between(5, 14));
            if (cars.Count(car => car.IsAmbientTraffic) < MostPassing && IsEntryFree(street))
                SpawnPassing(street, 0);
        }
    }

    void SpawnPassing(Road street, float from) =>
        Place(Car.Make(Chance.Pick(Chance.Happens(Electric) ? electricTemplates : templates), AnyDriver(), passing: true), street, from);

    public bool IsEntryFree(Road road) => IsFree(road, 0);

    bool IsFree(Road road, float distance)
    {
        var place = road.curve.At(distance).Place;
        foreach (var vehicle in rules.Vehicles)
        {
            if (Geometry.FlatDistance(vehicle.Node.WorldPosition, place) < EntryRoom)
                return false;
        }
        return true;
    }

    int AnyDriver() => Chance.Whole(0, Townspeople.Looks.Length);

    // customers

    /// <summary>Somebody should come on this road as soon as there is room.</summary>
    public void CallCustomer(Road path)
    {
        if (!called.Contains(path))
            called.Add(path);
    }

    void SendCustomers()
    {
        CountCars();
        GiveUpWithoutFuel();
        if (!Day.IsRunning || StationOnboardingFlow.HoldsTraffic)
            return;
        for (var i = called.Count - 1; i >= 0; i--)
        {
            if (called[i].currentCarCount == 0)
                SpawnCar(called[i], HiddenStart(called[i]));
            called.RemoveAt(i);
        }
        var idle = roads.FirstOrDefault(road => road.isFuelPath && road.currentCarCount == 0 && IsAvailable(road));
        var due = idle != null ? Math.Min(nextCustomer, lastCustomer + 5) : nextCustomer;
        if (Clock.Now < due || GetRandomPath() is not { } path)
            return;
        SpawnCar(path, idle != null ? HiddenStart(path) : 0);
        lastCustomer = Clock.Now;
        nextCustomer = Clock.Now + Chance.Between(6, 15);
    }

    void CountCars()
    {
        foreach (var road in roads)
            road.currentCarCount = cars.Count(car => !car.IsAmbientTraffic && !car.isLeaving && car.pathFollower.road == road);
    }

    /// <summary>An idle pump first, else any road with room for one more.</summary>
    public Road? GetRandomPath()
    {
        var open = roads.Where(IsAvailable).ToList();
        var idle = open.FindAll(road => road.currentCarCount == 0);
        return idle.Count > 0 ? Chance.Pick(idle) : open.Count > 0 ? Chance.Pick(open) : null;
    }

    bool IsAvailable(Road road)
    {
        if (!road.isFuelPath || !road.Node.IsActive || !IsEntryFree(road))
            return false;
        return road.currentCarCount == 0 || road.currentCarCount == 1 && FuelManager.Instance!.IsHaveFuel && MayQueueOn(road);
    }

    /// <summary>A second car may wait behind the first, unless others have to pass there.</summary>
    bool MayQueueOn(Road road)
    {
        var waiting = road.curve.At(ServiceStop(road) - 7).Place;
        foreach (var other in roads)
        {
            if (other != road && other.isFuelPath && other.Node.IsActive && Geometry.FlatDistance(other.curve.At(other.curve.Nearest(waiting)).Place, waiting) < 2.5f)
                return false;
        }
        return true;
    }

    /// <summary>Where a customer's car stops on this road.</summary>
    public static float ServiceStop(Road path) => path.stops.Values.First();

    /// <summary>A place near its stop where nobody sees a car appear, or else the road's beginning.</summary>
    public float HiddenStart(Road path)
    {
        var camera = App.Look.Camera;
        for (var from = ServiceStop(path) - HiddenBefore; from > 0; from -= 2)
        {
            var place = path.curve.At(from).Place;
            if (Vector3.Distance(place, camera.Place) > FromCamera && !camera.Sees(Box.Around(place + Vector3.UnitY, new(6, 3, 6))) && IsFree(path, from))
                return from;
        }
        return 0;
    }

    public Car SpawnCar(Road path, float startDistance)
    {
        var car = Car.Make(Chance.Pick(templates), AnyDriver(), passing: false);
        car.needFuelAmount = Chance.Whole(LeastFuel, MostFuel + 1);
        car.fuelPlace!.type = (FuelType)Chance.Whole(0, 2);
        Place(car, path, startDistance);
        car.pathFollower.stop = ServiceStop(path);
        path.currentCarCount++;
        SaveTraffic();
        return car;
    }

    void Place(Car car, Road road, float from, int paint = -1)
    {
        Scene.Add(car.Node);
        car.paint = paint < 0 ? CarPaint.Randomize(car.Node) : CarPaint.Apply(car.Node, paint);
        car.pathFollower.Follow(road, from);
        car.pathFollower.Roll();
        cars.Add(car);
    }

    internal void Gone(Car car)
    {
        rules.Remove(car.carFront);
        cars.Remove(car);
    }

    public Car? CarOf(CustomerAI driver) => cars.Find(car => car.driver == driver);
    public Pump? PumpOn(Road road) => ActiveSet<Pump>.First(pump => pump.road == road);

    /// <summary>A car's bill is settled. Called in the batch that books the money, so both are saved or neither.</summary>
    public void MarkPaid(Car car)
    {
        car.Settle();
        SaveTraffic();
    }

    /// <summary>After closing time, with dry tanks and nothing on its way, nobody can be served any more: the day must end all the same.</summary>
    void GiveUpWithoutFuel()
    {
        if (Day.dayPart != DayNightCycle.DayParts.End || FuelManager.Instance!.IsHaveFuel || FuelManager.Instance.truck.load > 0)
        {
            drySince = -1;
            return;
        }
        if (drySince < 0)
            drySince = Clock.Now;
        if (Clock.Now < drySince + 10)
            return;
        foreach (var car in cars)
            car.TakeWhatThereIs();
    }

    // saved games

    /// <summary>Sets what is written with the next save. Money, stock and litres lie in the same file, so no crash can come between them.</summary>
    public void SaveTraffic()
    {
        if (!PersistenceReady)
            return;
        App.Store.Set(SaveKey, JsonSerializer.Serialize(cars.Where(car => !car.IsAmbientTraffic).Select(car => new SavedCar(
            car.template, car.paint, car.driverIndex, car.pathFollower.road!.id, MathF.Round(car.pathFollower.distanceTravelled, 2),
            car.pathFollower.isPaused, car.fuelPlace!.type, car.needFuelAmount, car.currentFuelAmount, car.unitPrice, car.isLeaving, PlaceInLine(car)))));
        StationPreferenceBatch.SaveSoon();
    }

    static int PlaceInLine(Car car) => car.driver.Alive() is { } driver ? car.lastPump!.paymentLine.customers.IndexOf(driver) + 1 : 0;

    void RestoreTraffic()
    {
        var saved = JsonSerializer.Deserialize<SavedCar[]>(App.Store.Get(SaveKey, "[]")) ?? [];
        // Whoever stood in line stands there again, in the same order.
        foreach (var old in saved.OrderBy(car => car.Place == 0 ? int.MaxValue : car.Place))
        {
            if (roads.FirstOrDefault(road => road.id == old.Road && road.isFuelPath) is not { } road)
            {
                FuelManager.Instance!.AddFuel(old.IsLeaving ? 0 : Math.Max(old.Litres, 0));
                continue;
            }
            var car = Car.Make(templates.Contains(old.Template) ? old.Template : templates[0], Math.Clamp(old.Driver, 0, Townspeople.Looks.Length - 1), passing: false);
            (car.needFuelAmount, car.currentFuelAmount, car.unitPrice) = (old.Need, old.Litres, old.UnitPrice);
            car.fuelPlace!.type = old.Type == FuelType.Blue ? FuelType.Blue : FuelType.Red;
            Place(car, road, float.IsFinite(old.Distance) ? old.Distance : 0, old.Paint);
            if (old.IsLeaving)
                car.Leave();
            else
                car.ComeBack(old.IsPaused);
        }
    }
}
