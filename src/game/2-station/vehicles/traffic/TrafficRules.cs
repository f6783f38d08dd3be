using Tollaven.Engine;

namespace Tollaven;

/// <summary>Keeps vehicles apart. They brake for everything ahead, and take turns where roads meet.</summary>
public sealed class TrafficRules : Component
{
    const double LookEvery = 0.1;
    const float EntryRoom = 12;
    const float Room = 1; // metres added to a vehicle's size when it is placed somewhere

    readonly List<CarFront> vehicles = [];
    bool wasPaused;

    public IReadOnlyList<CarFront> Vehicles => vehicles;

    public void Add(CarFront vehicle) => vehicles.Add(vehicle);

    public void Remove(CarFront vehicle)
    {
        vehicles.Remove(vehicle);
        vehicle.Claims.Release();
    }

    protected override void Started() => Node.Every(LookEvery, Look);

    // While the station's clock was paused, the tanker drove on through other vehicles.
    protected override void Update()
    {
        if (wasPaused && !StationSimulationTime.Clock.Paused)
            Separate();
        wasPaused = StationSimulationTime.Clock.Paused;
    }

    void Look()
    {
        foreach (var vehicle in vehicles)
        {
            vehicle.Claims.ReleasePassed();
            if (!vehicle.Follower.IsDriving || vehicle.Follower.IsBacking)
                continue;
            vehicle.Follower.ClearLimits();
            vehicle.Look(vehicles, Node.WalkMap.People);
            vehicle.Claims.Ask(vehicles);
        }
    }

    /// <summary>True if a vehicle could appear there at driving speed, because no other vehicle and no crossing is near.</summary>
    public bool MayAppear(Road road, float distance, CarFront? itself = null)
    {
        var place = road.curve.PlaceAt(distance);
        foreach (var vehicle in vehicles)
        {
            if (vehicle != itself && Geometry.FlatDistance(vehicle.Node.WorldPosition, place) < EntryRoom)
                return false;
        }
        foreach (var crossing in road.crossings)
        {
            if (distance > crossing.from - EntryRoom && distance < crossing.to && crossing.other.road.Node.IsActive)
                return false;
        }
        return true;
    }

    /// <summary>True if this vehicle would touch no other vehicle and no person at this distance along its road.</summary>
    public bool HasRoom(CarFront vehicle, float distance)
    {
        var footprint = vehicle.Follower.FootprintAt(distance, Room);
        return !vehicles.Exists(other => other != vehicle && other.Follower.Footprint.Meets(footprint))
            && !Node.WalkMap.People.Exists(person => footprint.DistanceTo(person.Place) < person.Radius);
    }

    /// <summary>Moves overlapping vehicles apart. The one behind goes back to where there is room. Parked vehicles stay.</summary>
    public void Separate()
    {
        foreach (var vehicle in vehicles.ToArray())
        {
            var follower = vehicle.Follower;
            if (follower.isPaused || !vehicles.Exists(other => other != vehicle && GivesWay(follower, other.Follower)))
                continue;
            var back = follower.distanceTravelled;
            while (back > 0 && !HasRoom(vehicle, back))
                back--;
            vehicle.Claims.Release();
            follower.Follow(follower.road!, back);
            if (back <= 0 && vehicle.Get<Car>() is { IsAmbientTraffic: true })
                vehicle.Node.Destroy();
        }

        static bool GivesWay(PathFollower one, PathFollower other) =>
            one.Footprint.Meets(other.Footprint) && (other.isPaused || one.Footprint.Ahead(other.Node.WorldPosition) >= 0);
    }
}
