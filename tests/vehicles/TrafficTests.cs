using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Traffic at the station. The busiest test has four pumps, the car wash and four chargers.</summary>
public sealed class TrafficTests
{
    const int FirstFuel = 50, Load = 100;
    const float Price = 1.3f;

    readonly List<string> faults = [];
    Visitor player = null!;
    Chance luck = null!;
    double nextWork;
    int delivered;

    static CarManager Traffic => The.Traffic;
    static FuelManager Fuel => The.Fuel;
    static WaitForGraph Jams => Traffic.Get<WaitForGraph>()!;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    public void TrafficFlowsForThreeBusyDays(int seed)
    {
        using var visitor = player = new Visitor(new Visit { Seed = seed }).WaitForStation();
        luck = new(seed, "crew");
        VehiclesArea.OpenPumps();
        StationExpansions.Grant(CarWashArea.Id);
        ChargingArea.OpenChargers();
        var gifts = 0.0;
        for (var day = 1; day <= 3; day++)
        {
            using (The.Day.HoldTimer())
                WorkUntil(() => false, 480);
            Assert.True(WorkUntil(() => The.Day.JobsDone, 330),
                $"Day {day} does not end: {string.Join(", ", Waiting.All([]).Select(each => each.Job?.Warning))}");
            WorkUntil(() => false, 10); // the last sale may bring a new level with its reward
            gifts -= The.Cash.currencyAmount;
            player.SleepOneNight();
            gifts += The.Cash.currencyAmount;
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
        Assert.Empty(player.App.Log.Errors);
        Assert.InRange(Jams.LongestWait, 0, 25);
        var (washes, charges) = (CarWash.Active!.Washes, EvChargingStation.Active!.Charges);
        gifts += Enumerable.Range(2, The.Stars.level - 1).Sum(level => StarLevels.To(level).money);
        var income = The.Cash.currencyAmount - 40 - gifts - washes * CarWash.price - charges * EvChargingStation.price;
        var sold = (int)Math.Round(income / Price);
        Assert.True(sold > 1500, $"Only {sold} litres were sold.");
        Assert.True(washes > 30 && charges > 60, $"Only {washes} cars were washed and {charges} charged.");
        Assert.Equal(FirstFuel + delivered,
            Fuel.currentFuel + Fuel.truck.load + sold + Traffic.Cars.Where(car => !car.isLeaving).Sum(car => car.currentFuelAmount));
    }

    [Fact]
    public void EachPumpIsReachedAndLeftWhileTheOthersAreTaken()
    {
        using var visitor = player = new Visitor(new Visit()).WaitForStation();
        OpenAllRoads();
        foreach (var pump in ActiveSet<Pump>.Snapshot([]))
        {
            Assert.True(player.Until(() => ActiveSet<Pump>.Count(each => each.currentCar is { WantsFuel: true }) == 4, 60),
                $"Not all pumps were taken before the car at {pump.Node.Name} had to leave.");
            var car = pump.currentCar!;
            car.Leave();
            Assert.True(player.Until(() => pump.currentCar != car, 5), "The pump still shows the car that has left.");
            Assert.True(player.Until(() => car.IsDestroyed, 45), Describe(car.carFront));
        }
    }

    [Fact]
    public void LongQueueDoesNotCountAsAJam()
    {
        using var visitor = player = new Visitor(new Visit()).WaitForStation();
        player.Wait(80);
        var pump = ActiveSet<Pump>.First()!;
        pump.currentCar!.Leave();
        Assert.True(player.Until(() => pump.currentCar is { WantsFuel: true }, 8), "The next car doesn't pull up.");
        Assert.Equal(0, Jams.JamsResolved);
    }

    [Fact]
    public void CarsWaitUntilThePlayerHasLeftTheLane()
    {
        using var visitor = player = new Visitor(new Visit()).WaitForStation();
        player.WalkTo(new(16, 0, -24.2f));
        var feet = The.Player.player;
        Assert.True(player.Until(() => Traffic.Cars.Any(car => car.pathFollower.Footprint.DistanceTo(feet.WorldPosition) < 4), 40));
        player.Wait(8);
        var nearest = Traffic.Cars.Min(car => car.pathFollower.Footprint.DistanceTo(feet.WorldPosition));
        Assert.InRange(nearest, 0.8f, 3);
        player.WalkTo(new(16, 0, -18));
        Assert.True(player.Until(() => Traffic.Cars.Any(car => car.WantsFuel), 15));
    }

    [Fact]
    public void ParkedCarDoesNotWaitForThePlayer()
    {
        using var visitor = player = new Visitor(new Visit()).WaitForStation();
        player.WalkTo(new(1.4f, 0, -21.5f));
        Assert.True(player.Until(() => Traffic.Cars.Any(car => car.WantsFuel), 40));
        Assert.DoesNotContain(Traffic.Cars, car => car.carFront.WaitsForPlayer);
    }

    [Fact]
    public void CarsDrivePastAnybodyElseWhoStandsInTheLane()
    {
        using var visitor = player = new Visitor(new Visit()).WaitForStation();
        player.Station!.Add(new Node("Dawdler").At(new(15, 0, -24.2f))).Add(new Presence(0.35f));
        Assert.True(player.Until(() => Traffic.Cars.Any(car => car.carFront.WaitsForPerson), 40));
        Assert.True(player.Until(() => Traffic.Cars.Any(car => car.WantsFuel), 12));
    }

    [Fact]
    public void CarsDrivePastAPileOfBoxesAtOnce()
    {
        using var visitor = player = new Visitor(new Visit()).WaitForStation();
        for (var i = 0; i < 12; i++)
            player.Station!.Add(ProductBox.Make(Catalogue.Items[0]).Node.At(new(13.5f + i % 3 * 1.1f, 0.1f + i / 3 * 0.45f, -24.2f)));
        Assert.True(player.Until(() => Traffic.Cars.Any(car => car.carFront.WaitsForPerson), 40));
        Assert.True(player.Until(() => Traffic.Cars.Any(car => car.WantsFuel), 12));
    }

    /// <summary>Four people cross the busy forecourt again and again, while the staff do their work.</summary>
    [Fact]
    public void NobodyOnFootWalksThroughACar()
    {
        using var visitor = player = new Visitor(new Visit { Start = Start.Grown }).WaitForStation();
        The.Day.HoldTimer();
        player.Hover(new(0, 12, 0), 0, 0);
        Vector3[] north = [new(-14, 0.1f, -14), new(-6, 0.1f, -14), new(2, 0.1f, -14), new(10, 0.1f, -14)];
        var people = north.Select((place, look) =>
        {
            var person = CustomerAI.Make(look, speed: 2.3f);
            player.Station!.Add(person.Node.At(place));
            return person;
        }).ToList();
        var crossings = 0;
        for (var end = player.App.Game.Now + 400; player.App.Game.Now < end;)
        {
            player.App.Step(0.05);
            if (OnboardingModalScope.AnyModalOpen)
                player.Tap("Escape");
            if (Fuel.currentFuel < 300 && Fuel.truck.IsTruckAvailableForOrder())
                Fuel.truck.StartFuelOrderTravel([new(Catalogue.Find("Fuel 25 L")!) { count = 1 }]);
            foreach (var movement in people.Select(person => person.movement))
            {
                if (movement.Walker.HasGoal && !movement.HasReachedPosition(movement.Goal, 1))
                    continue;
                var place = north[crossings++ % north.Length];
                movement.GoToPosition(movement.Node.WorldPosition.Z > -26 ? place with { Z = -39 } : place);
            }
            foreach (var walker in player.Station!.WalkMap.People.OfType<Walker>())
            {
                var car = Traffic.Rules.Vehicles.FirstOrDefault(car => car.Follower.Footprint.DistanceTo(walker.Place) == 0);
                Assert.True(car == null, $"{walker.Node.Name} walks through {car?.Node.Name} at {walker.Place}.");
            }
        }
        Assert.True(crossings > 90, $"Only {crossings} crossings");
    }

    [Fact]
    public void CarsNeitherPushNorCarryBoxes()
    {
        using var visitor = player = new Visitor(new Visit()).WaitForStation();
        Assert.True(player.Until(() => Traffic.Cars.Any(car => car.WantsFuel), 40));
        var place = Traffic.Cars.First(car => car.WantsFuel).Node.WorldPosition;
        var box = player.Station!.Add(ProductBox.Make(Catalogue.Find("Cola")!).Node.At(place.Flat(2.8f)));
        player.Wait(3);
        Assert.InRange(Vector3.Distance(box.WorldPosition, place), 0, 0.5f);
    }

    /// <summary>Each car is placed right in front of the next one. The traffic rules would never let them get there.</summary>
    [Fact]
    public void FourCarsThatBlockEachOtherGetFree()
    {
        using var visitor = player = new Visitor(new Visit()).WaitForStation();
        var plan = new SitePlan("""
            { "groups": { "roads": [
                { "id": "east", "points": [[-30, 500], [40, 500]] }, { "id": "north", "points": [[7, 470], [7, 540]] },
                { "id": "west", "points": [[37, 507], [-33, 507]] }, { "id": "south", "points": [[0, 537], [0, 467]] } ] } }
            """);
        Road[] roads = [.. plan.Names.Select(id => player.Station!.Add(new Node(id)).Add(new Road(plan, id)))];
        Crossing.Find(roads);
        var cars = roads.Select(road =>
        {
            var follower = player.Station!.Add(new Node($"Car to the {road.id}")).Add(new PathFollower(4.6f, 2));
            Traffic.Rules.Add(follower.Add(new CarFront(follower)));
            follower.Follow(road, 32.5f);
            return follower;
        }).ToList();
        Assert.True(player.Until(() => cars.TrueForAll(car => car.distanceTravelled > 45), 30),
            string.Join(", ", cars.Select(car => car.distanceTravelled)));
        Assert.True(Jams.JamsResolved > 0);
    }

    void OpenAllRoads()
    {
        VehiclesArea.OpenPumps();
        foreach (var road in Traffic.Roads)
            road.Node.Active = true;
        The.Day.HoldTimer();
    }

    bool WorkUntil(Func<bool> done, double seconds)
    {
        for (var end = player.App.Game.Now + seconds; player.App.Game.Now < end && !done();)
        {
            player.App.Step(0.1);
            Work();
            if (player.App.Frame % 5 == 0)
                LookForCollisions();
        }
        return done();
    }

    void Work()
    {
        if (player.App.Game.Now < nextWork)
            return;
        nextWork = player.App.Game.Now + luck.Between(0.5f, 3);
        if (OnboardingModalScope.AnyModalOpen)
            player.Tap("Escape");
        foreach (var shopper in Waiting.All([]).Where(each => each is WaitingCustomer { Job: not null }))
            shopper.SendHome();
        Crew.ServeDrivers();
        Crew.FillCars();
        if (CarWash.Active!.GunNeeded is { } gun)
            CarWash.Active.Spray(gun, 2);
        if (luck.Happens(0.3f))
            Crew.PlugInCars();
        if (Fuel.currentFuel < 40 && Fuel.truck.IsTruckAvailableForOrder())
        {
            Fuel.truck.StartFuelOrderTravel([new(Catalogue.Find($"Fuel {Load} L")!) { count = 1 }]);
            delivered += Load;
        }
        Crew.UnloadTanker();
    }

    void LookForCollisions()
    {
        var vehicles = Traffic.Rules.Vehicles;
        for (var a = 0; a < vehicles.Count && faults.Count < 5; a++)
        {
            for (var b = a + 1; b < vehicles.Count; b++)
            {
                // A vehicle may drive through another one to end a jam.
                if (vehicles[a].Passes == null && vehicles[b].Passes == null
                    && vehicles[a].Follower.Footprint.Meets(vehicles[b].Follower.Footprint))
                    faults.Add($"{player.App.Game.Now:0}: {Describe(vehicles[a])} drives into {Describe(vehicles[b])}");
            }
        }
    }

    static string Describe(CarFront car) =>
        $"{car.Node.Name} at {car.Node.WorldPosition:0.0} of {car.Follower.road?.id} {car.Follower.distanceTravelled:0.0}"
        + $" ({(car.Follower.isPaused ? "served" : $"{car.Follower.Pace:0.0} m/s")})";
}
