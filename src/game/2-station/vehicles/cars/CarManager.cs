using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Sends customers to the pumps and the other services, and knows every car in town.</summary>
public sealed class CarManager(IReadOnlyList<Road> roads, Road[] streets, TrafficRules rules) : Singleton<CarManager>
{
    /// <summary>The tank of a new player's first car.</summary>
    public const int FirstCarLitres = 10;
    internal const int LeastFuel = 8, MostFuel = 16; // litres a customer wants
    const double IdleFor = 2, LeastApart = 3; // an idle pump gets its next car after so many seconds
    const double GivesUpAfter = 10;
    const float HiddenBefore = 25, FromCamera = 15;
    const float CarLength = 5;

    /// <summary>Customers' cars. The first is the one that new players meet first.</summary>
    public static readonly string[] templates = ["hatchback", "sedan", "city", "estate", "pickup", "van", "convertible"];

    readonly List<Car> cars = [], customers = [];
    readonly List<Road> called = [], open = [];
    TrafficSaveLoad saved = null!;
    double nextCustomer, lastCustomer = double.MinValue, fuelSeenAt;

    public TrafficRules Rules => rules;
    public IReadOnlyList<Road> Roads => roads;
    public IReadOnlyList<Car> Cars => cars;
    internal int PassingCount => cars.Count - customers.Count;
    /// <summary>Everybody who was at the station is back. Comes always, whatever the saved game looks like.</summary>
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

    /// <summary>No customer comes by car or boat.</summary>
    public static readonly Holds VisitsHeld = Game.Holds();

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
        // They take nothing from the pumps' share.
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
        // Nobody should wait long beside an idle pump, so its car starts from nearby.
        var isIdle = path.currentCarCount == 0;
        if (Clock.Now < (isIdle ? path.busyAt + IdleFor : nextCustomer))
            return;
        SpawnCar(path, isIdle ? HiddenStart(path) : 0);
        (lastCustomer, nextCustomer) = (Clock.Now, Clock.Now + Chance.Between(6, 15));
    }

    /// <summary>Counts anew from the cars themselves, so that no forgotten one can close a lane.</summary>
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

    /// <summary>An idle pump first, else any road with room for one more.</summary>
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

    /// <summary>A second car may wait behind the first, unless others have to pass there.</summary>
    bool MayQueueOn(Road road)
    {
        var waiting = road.curve.At(ServiceStop(road) - CarLength - 2).Place;
        for (var i = 0; i < roads.Count; i++)
        {
            if (roads[i] != road && roads[i].Node.IsActive &&
                Geometry.FlatDistance(roads[i].curve.At(roads[i].curve.Nearest(waiting)).Place, waiting) < 2.5f)
                return false;
        }
        return true;
    }

    /// <summary>Where a vehicle with business on this road stops.</summary>
    public static float ServiceStop(Road path) => path.service?.StopDistance ?? path.stops[0];

    /// <summary>A place near its stop where nobody sees a car appear, or else the road's beginning.</summary>
    float HiddenStart(Road path)
    {
        for (var from = ServiceStop(path) - HiddenBefore; from > 0; from -= 2)
        {
            if (Vector3.Distance(path.curve.At(from).Place, App.Look.Camera.Place) > FromCamera &&
                !path.IsSeenAt(from, CarLength) && rules.MayAppear(path, from))
                return from;
        }
        return 0;
    }

    /// <summary>A customer. On a pump's road he wants fuel, on a service's road what that offers.</summary>
    public Car SpawnCar(Road path, float startDistance)
    {
        // Twins at two pumps would catch the eye.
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
    /// The first car of a new station: at the pump at once, unless the player would see it appear. Null while it can't come.
    /// </summary>
    public Car? SpawnOnboardingFuelCar(Pump pump)
    {
        var (road, stop) = (pump.road, ServiceStop(pump.road));
        var isUnseen = !road.IsSeenAt(stop, CarLength) && Vector3.Distance(road.curve.At(stop).Place, App.Look.Camera.Place) > CarLength;
        var from = isUnseen ? stop : HiddenStart(road);
        return PersistenceReady && rules.MayAppear(road, from) ? SpawnCustomer(road, from, templates[0], FirstCarLitres) : null;
    }

    /// <summary>The first on this road who has not paid yet.</summary>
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

    internal void Gone(Car car)
    {
        rules.Remove(car.carFront);
        cars.Remove(car);
        if (customers.Remove(car))
            WriteLedger();
    }

    public Pump? PumpOn(Road road) => ActiveSet<Pump>.First(pump => pump.road == road);

    /// <summary>A car's litres have changed, or what it owes.</summary>
    internal void WriteLedger() => saved.WriteLedger();

    /// <summary>Something happened that should be there after a restart. It is written in a moment, with whatever follows it.</summary>
    public void SaveTraffic() => saved.SaveSoon();

    /// <summary>A car's bill is settled. Called in the batch that books the money, so both are saved or neither.</summary>
    public void MarkPaid(Car car)
    {
        car.Settle();
        WriteLedger();
        SaveTraffic();
    }

    /// <summary>
    /// After closing time, with dry tanks and nothing on its way, nobody can be served any more: the day must end all the same.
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
