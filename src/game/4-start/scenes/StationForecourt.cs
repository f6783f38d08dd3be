using Tollaven.Engine;

namespace Tollaven;

/// <summary>The roads, the pumps, the counters where drivers pay, and the tanker.</summary>
static class StationForecourt
{
    const int Pumps = 4;

    public static void Build(Station station)
    {
        var (scene, plan, parts) = (station.Scene, station.Plan, station.Parts);
        parts.pumpButtons = parts.uiComponents.Node.Add(new FuelPumpButtons());
        parts.uiComponents.clickableUIList.AddGroup(parts.pumpButtons);

        // Cars can't crush or push away anything that the player has paid for.
        scene.App.Physics.LetPass(Layers.Car, Layers.Interactable);
        var traffic = scene.Add(new Node("Traffic"));
        var rules = traffic.Add(new TrafficRules());
        traffic.Add(new WaitForGraph(rules));
        traffic.Add(new EngineSounds(rules));
        Road AddRoad(string id) => traffic.Add(new Node(id)).Add(new Road(plan, id));
        Road[] streets = [AddRoad("street-west"), AddRoad("street-east")];
        var tankerRoad = AddRoad("tanker-road");
        Road[] fuelRoads = [.. Enumerable.Range(1, Pumps).Select(number => AddRoad($"fuel-road-{number}"))];
        // These roads open together with their businesses.
        Road[] lotRoads = [AddRoad("wash-road"), AddRoad("ev-approach")];
        // These have no crossings, because the charging lot itself decides which car may move.
        Road[] bayRoads = [.. Enumerable.Range(1, EvChargingStation.Bays).Select(number => AddRoad($"ev-bay-road-{number}"))];
        foreach (var road in lotRoads.Concat(bayRoads))
            road.Node.Active = false;
        Road[] roads = [.. streets, tankerRoad, .. fuelRoads, .. lotRoads];
        Crossing.Find(roads);

        foreach (var gate in (string[])["east-gate", "west-gate", "harbour-gate"])
            traffic.Add(TownGate.Make(plan.Spot(gate), rules));

        parts.fuelStorageSaveLoad = new();
        parts.fuelStorageSaveLoad.InitializeContents(scene);
        var truck = Truck.Make(tankerRoad, rules);
        scene.Add(truck.Node);
        scene.Add(new Node("Fuel")).Add(new FuelManager(parts.uiComponents.fuel, truck));

        (parts.gasServicePointFirst, parts.gasServicePointSecond) = (AddCounter(station, 1), AddCounter(station, 2));
        for (var i = 0; i < Pumps; i++)
            AddPump(station, i + 1, fuelRoads[i], i % 2 == 0 ? parts.gasServicePointFirst : parts.gasServicePointSecond);
        scene.Part("price-pylon").Add(new StationPricePylon());
        traffic.Add(new CarManager([.. roads, .. bayRoads], streets, rules));
    }

    static GasServicePointManager AddCounter(Station station, int number)
    {
        var (scene, plan) = (station.Scene, station.Plan);
        var line = scene.Add(StationPeople.MakeLine(plan, $"fuel-queue-{number}", $"fuel-counter-{number}-stand").Node).Get<PaymentLine>()!;
        var area = plan.Area($"fuel-counter-{number}");
        var counter = Props.Make("fuel_counter", Layers.Interactable)
            .At(area.Centre with { Y = area.Least.Y }, plan.Spot($"fuel-counter-{number}").Yaw);
        (counter.Name, counter.Active) = ($"Fuel counter {number}", false);
        var manager = counter.Add(new GasServicePointManager(line, plan.Spot($"fuel-counter-{number}-stand")));
        scene.Add(counter);
        return manager;
    }

    static void AddPump(Station station, int number, Road road, GasServicePointManager counter)
    {
        var (plan, id) = (station.Plan, $"pump-{number}");
        road.isFuelPath = true;
        var pump = Pump.Make(number, plan.Spot(id), road, counter, plan.Spot($"{id}-worker").Place).Node;
        pump.Add(new StationSave(id, plan.Value(id, "open").GetBoolean(), road.Node));
        station.Scene.Add(pump);
    }
}
