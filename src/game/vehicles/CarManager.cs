using Tollaven.Engine;

namespace Tollaven;

/// <summary>Sends cars to the pumps and keeps the street alive.</summary>
public sealed class CarManager(IReadOnlyList<Road> roads, Road[] streets, TrafficRules rules) : Singleton<CarManager>
{
    const int MostPassing = 5;

    static readonly string[] templates = ["hatchback", "sedan", "city", "estate", "pickup", "van", "convertible"];

    readonly List<Car> cars = [];

    public TrafficRules Rules => rules;
    public IReadOnlyList<Road> Roads => roads;
    public IReadOnlyList<Car> Cars => cars;

    Chance Chance => App.Random("traffic");

    protected override void Started()
    {
        for (var i = 0; i < 3; i++)
            SpawnPassing(streets[i % 2], Chance.Between(0.2f, 0.7f) * streets[0].Length);
        foreach (var street in streets)
            Run(KeepAlive(street));
        Node.Every(1, Spawn);
    }

    IEnumerator<Wait> KeepAlive(Road street)
    {
        while (true)
        {
            yield return Wait.Seconds(Chance.Between(5, 14));
            if (cars.Count(car => car.IsAmbientTraffic) < MostPassing && IsEntryFree(street))
                SpawnPassing(street, 0);
        }
    }

    void SpawnPassing(Road street, float from) => Spawn(Chance.Pick(templates), street, from, passing: true);

    void Spawn()
    {
        foreach (var road in roads)
        {
            if (road.isFuelPath && road.Node.Active && !cars.Exists(car => !car.IsAmbientTraffic && car.pathFollower.road == road) && IsEntryFree(road))
                SpawnCar(road, 0);
        }
    }

    public Car SpawnCar(Road path, float startDistance)
    {
        var car = Spawn(Chance.Pick(templates), path, startDistance, passing: false);
        car.pathFollower.stop = path.stops.Values.First();
        return car;
    }

    Car Spawn(string template, Road road, float from, bool passing)
    {
        var car = Car.Make(template, Chance.Whole(0, 16), passing);
        Scene.Add(car.Node);
        car.paint = CarPaint.Randomize(car.Node);
        car.pathFollower.Follow(road, from);
        car.pathFollower.Roll();
        cars.Add(car);
        return car;
    }

    bool IsEntryFree(Road road)
    {
        var begin = road.curve.At(0).Place;
        return !cars.Exists(car => Geometry.FlatDistance(car.Node.WorldPosition, begin) < 12);
    }

    internal void Gone(Car car) => cars.Remove(car);
}
