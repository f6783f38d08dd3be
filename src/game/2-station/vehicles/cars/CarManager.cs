using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Sends customers to the pumps and to the businesses with a road, and keeps the list of all cars in town.</summary>
public sealed class CarManager(IReadOnlyList<Road> roads, Road[] streets, TrafficRules rules) : Singleton<CarManager>
{
    /// <summary>The litres that a new player's first customer wants.</summary>
    public const int FirstCarLitres = 10;
    internal const int LeastFuel = 8, MostFuel = 16; // litres a customer wants
    const double IdleFor = 2, LeastApart = 3; // seconds until an idle pump gets its next car, and between two customers
    const double GivesUpAfter = 10;
    const float HiddenBefore = 25, FromCamera = 15;
    const float CarLength = 5;

    /// <summary>The models of customers' cars. A new player's first customer drives the first one.</summary>
    public static readonly string[] templates = ["hatchback", "sedan", "city", "estate", "pickup", "van", "convertible"];

    readonly List<Car> cars = [], customers = [];
    readonly List<Road> called = [], open = [];
    TrafficSaveLoad saved = null!;
    double nextCustomer, lastCustomer = double.MinValue, fuelSeenAt;

    public TrafficRules Rules => rules;
    public IReadOnlyList<Road> Roads => roads;
    public IReadOnlyList<Car> Cars => cars;
    internal int PassingCount => cars.Count - customers.Count;
    /// <summary>True once the saved cars are back. This becomes true even if the saved game is damaged.</summary>
    public bool PersistenceReady => saved is { IsRestored: true };

    Chance Chance => App.Random("traffic");

    protected override void Created()
    {
        base.Created();
        saved = Add(new TrafficSaveLoad(this, customers));
    }

    protected override void Started()
    {
        Node.Every(1, SendCustomers);
        saved.Restore();
        Add(new PassingTraffic(this, streets)).Begin();
    }

    /// <summary>While held, no new customers come by car or boat.</summary>
    public static readonly Holds VisitsHeld = Game.Holds();

    /// <summary>Sends a customer to this road as soon as there is room.</summary>
    public void CallCustomer(Road path)
    {
        if (!called.Contains(path))
            called.Add(path);
    }

    void SendCustomers()
    {
        CountCars();
        GiveUpWithoutFuel();
        if (!The.Day.IsRunning || VisitsHeld.Any)
            return;
        for (var i = called.Count - 1; i >= 0; i--)
        {
            var road = called[i];
            if (road.currentCarCount == 0 && road.service is not { HasRoom: false } &&
                HiddenStart(road) is var start && rules.MayAppear(road, start))
                SpawnCar(road, start);
            if (road.currentCarCount > 0)
                called.RemoveAt(i);
        }
        if (!The.Day.HasTimeFor(DayNightCycle.LastCustomersBefore))
            return;
        // Customers of the businesses come in addition to those of the pumps.
        for (var i = 0; i < roads.Count; i++)
        {
            if (roads[i] is not { service.IsDue: true } road)
                continue;
            var start = road.currentCarCount == 0 ? HiddenStart(road) : 0;
            if (rules.MayAppear(road, start))
                SpawnCar(road, start);
        }
        if (Clock.Now < lastCustomer + LeastApart || GetRandomPath() is not { } path)
            return;
        // The player shouldn't have to wait long at an idle pump, so its next car starts nearby.
        var isIdle = path.currentCarCount == 0;
        if (Clock.Now < (isIdle ? path.busyAt + IdleFor : nextCustomer))
            return;
        SpawnCar(path, isIdle ? HiddenStart(path) : 0);
        (lastCustomer, nextCustomer) = (Clock.Now, Clock.Now + Chance.Between(6, 15));
    }

    /// <summary>Counts each road's customers from scratch, so that a wrong count can't keep a road closed.</summary>
    void CountCars()
    {
        for (var i = 0; i < roads.Count; i++)
            roads[i].currentCarCount = 0;
        foreach (var car in customers)
        {
            if (car.isLeaving)
                continue;
            car.pathFollower.road!.currentCarCount++;
            car.pathFollower.road.busyAt = Clock.Now;
        }
    }

    /// <summary>Picks a pump's road for the next customer. Idle pumps come first. Null if there is no room.</summary>
    Road? GetRandomPath()
    {
        open.Clear();
        for (var i = 0; i < roads.Count; i++)
        {
            if (IsAvailable(roads[i]))
                open.Add(roads[i]);
        }
        if (open.Exists(static road => road.currentCarCount == 0))
            open.RemoveAll(static road => road.currentCarCount > 0);
        return open.Count > 0 ? Chance.Pick(open) : null;
    }

    bool IsAvailable(Road road) => road is { isFuelPath: true, Node.IsActive: true } && rules.MayAppear(road, 0)
        && (road.currentCarCount == 0 || road.currentCarCount == 1 && The.Fuel.IsHaveFuel && MayQueueOn(road));

    /// <summary>True if a second car could wait behind the first without blocking another road.</summary>
    bool MayQueueOn(Road road)
    {
        var waiting = road.curve.PlaceAt(ServiceStop(road) - CarLength - 2);
        for (var i = 0; i < roads.Count; i++)
        {
            if (roads[i] != road && roads[i].Node.IsActive &&
                Geometry.FlatDistance(roads[i].curve.PlaceAt(roads[i].curve.Nearest(waiting)), waiting) < 2.5f)
                return false;
        }
        return true;
    }

    /// <summary>The distance along this road at which its customers stop.</summary>
    public static float ServiceStop(Road path) => path.service?.StopDistance ?? path.stops[0];

    /// <summary>Finds a place near the road's stop where the player can't see a car appear. If there is none, returns 0.</summary>
    float HiddenStart(Road path)
    {
        for (var from = ServiceStop(path) - HiddenBefore; from > 0; from -= 2)
        {
            if (Vector3.Distance(path.curve.PlaceAt(from), App.Look.Camera.Place) > FromCamera &&
                !path.IsSeenAt(from, CarLength) && rules.MayAppear(path, from))
                return from;
        }
        return 0;
    }

    /// <summary>Adds a customer's car. It wants fuel, or the service of the business at this road.</summary>
    public Car SpawnCar(Road path, float startDistance)
    {
        // Two cars of the same model at the station would look odd.
        var models = path.service?.Templates ?? templates;
        var others = Array.FindAll(models, template => !customers.Exists(car => car.template == template && !car.isLeaving));
        return SpawnCustomer(path, startDistance, Chance.Pick(others.Length > 0 ? others : models));
    }

    Car SpawnCustomer(Road path, float startDistance, string template, int? litres = null)
    {
        var car = Car.Make(template, Townspeople.AnyLook(Chance), passing: false);
        car.id = saved.TakeId();
        car.needFuelAmount = path.isFuelPath ? litres ?? Chance.Whole(LeastFuel, MostFuel + 1) : 0;
        car.fuelPlace?.type = Chance.Happens(0.5f) ? FuelType.Red : FuelType.Blue;
        Place(car, path, startDistance);
        car.paint = CarPaint.Randomize(car.Node);
        car.pathFollower.stop = ServiceStop(path);
        path.service?.Prepare(car);
        car.pathFollower.Roll();
        path.currentCarCount++;
        WriteLedger();
        return car;
    }

    /// <summary>
    /// Adds the first car of a new station. It starts at the pump, unless the player would see it appear there. Null if there is no room.
    /// </summary>
    public Car? SpawnOnboardingFuelCar(Pump pump)
    {
        var (road, stop) = (pump.road, ServiceStop(pump.road));
        var isUnseen = !road.IsSeenAt(stop, CarLength) && Vector3.Distance(road.curve.PlaceAt(stop), App.Look.Camera.Place) > CarLength;
        var from = isUnseen ? stop : HiddenStart(road);
        return PersistenceReady && rules.MayAppear(road, from) ? SpawnCustomer(road, from, templates[0], FirstCarLitres) : null;
    }

    /// <summary>The first car on this road that hasn't paid yet.</summary>
    public Car? CustomerOn(Road road)
    {
        foreach (var car in customers)
        {
            if (car.pathFollower.road == road && !car.isLeaving)
                return car;
        }
        return null;
    }

    internal void Place(Car car, Road road, float from)
    {
        Scene.Add(car.Node);
        car.pathFollower.Follow(road, from);
        rules.Add(car.carFront);
        cars.Add(car);
        if (!car.IsAmbientTraffic)
            customers.Add(car);
    }

    internal void Remove(Car car)
    {
        rules.Remove(car.carFront);
        cars.Remove(car);
        if (customers.Remove(car))
            WriteLedger();
    }

    public Pump? PumpOn(Road road) => ActiveSet<Pump>.First(pump => pump.road == road);

    /// <summary>Has to be called whenever a car gets fuel or has paid.</summary>
    internal void WriteLedger() => saved.WriteLedger();

    /// <summary>Saves the customers' cars in a moment, together with any changes until then.</summary>
    public void SaveTraffic() => saved.SaveSoon();

    /// <summary>Marks a car's bill as paid. Call this in the batch that books the money, so that both are saved or neither.</summary>
    public void MarkPaid(Car car)
    {
        car.Settle();
        WriteLedger();
        SaveTraffic();
    }

    /// <summary>
    /// Ends all filling after closing time if the tanks are empty and no fuel is on its way. Otherwise the waiting cars would keep the day
    /// from ending.
    /// </summary>
    void GiveUpWithoutFuel()
    {
        if (The.Day.dayPart != DayNightCycle.DayParts.End || The.Fuel is not { IsHaveFuel: false, truck.load: <= 0 })
            fuelSeenAt = Clock.Now;
        if (Clock.Now < fuelSeenAt + GivesUpAfter)
            return;
        foreach (var car in customers)
            car.TakeWhatThereIs();
    }
}
