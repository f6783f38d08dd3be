using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The wash hall with its two guns, and the lounge where the washer waits to be hired.</summary>
static class StationCarWash
{
    public static void Build(Station station)
    {
        CarWashLook.Install(station.Scene.App.Look);
        StationExpansions.WhenOwned(CarWashArea.Id, () => Open(station), "models/wash");
    }

    static void Open(Station station)
    {
        var (plan, traffic) = (station.Plan, station.Scene.InChildren<CarManager>().First());
        var hall = plan.Make("wash-hall");
        var wash = hall.Add(new CarWash(traffic.Roads.First(road => road.id == "wash-road")));
        (wash.foamGun, wash.waterGun) = (AddGun(plan, wash, "Foam"), AddGun(plan, wash, "Water"));
        wash.sprayZone = hall.Add(new Node("Spray zone") { Layer = Layers.Interactable }).Add(new CarWashSprayZone(wash));
        hall.Add(new Node("Progress panel")).Add(new CarWashProgressPanel(wash));
        hall.Add(new Node("Signals").At(wash.CarCenter + Vector3.UnitY))
            .Add(new CarWashSignals(wash, hall.Part("Green lamp").Get<MeshView>()!, hall.Part("Red lamp").Get<MeshView>()!));
        foreach (var light in hall.Children.Where(part => part.Name == "Light"))
            light.Add(new Lamp { Colour = "#F2F4FF", Strength = 2.2f });

        wash.washer = new(plan.Spot("washer-wait"), WorkerRoomRest.Bench(plan, "washer-rest"), wash, plan.Spot("wash-spot").Place);
        var washer = Worker.Make(wash.washer);
        hall.Add(new Node("Doorway").At(plan.Spot("wash-lounge-door").Place)).Add(new CarWashDoor(hall.Part("Lounge door"), washer));

        station.Scene.Add(hall);
        station.Scene.Add(washer);
        // The light ends inside the walls; the one towards the hall, and its door, stand mostly on the hall's ground.
        var lounge = plan.Area("wash-lounge");
        station.Parts.place.AddRoom("Light in the lounge",
            new(lounge.Least + new Vector3(-0.02f, 0, 0.1f), lounge.Most - new Vector3(0.12f, 0, 0.1f)));
        // Whoever has just bought it wants to try it.
        if (traffic.PersistenceReady)
            traffic.CallCustomer(wash.route);
    }

    static CarWashWand AddGun(SitePlan plan, CarWash wash, string kind)
    {
        var (rack, boom) = (wash.Node.Part($"{kind} rack"), wash.Node.Part($"{kind} boom"));
        (rack.Name, rack.Layer) = ($"{kind} gun", Layers.Interactable);
        var pickup = plan.Spot($"wash-{kind.ToLowerInvariant()}-pickup").Place;
        return rack.Add(new CarWashWand(wash, kind == "Foam", boom.Add(new CarWashBoom(boom.Part($"{kind} trolley"))), pickup));
    }
}
