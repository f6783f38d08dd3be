using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Builds the wash hall with its two guns, and the lounge where the washer waits to be hired.</summary>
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
        // The lounge's light has to end inside its walls. Three of them stand on the lounge's area, so the lit room is smaller there. The
        // fourth, with the door, stands mostly on the hall's side, so the room is a little larger there.
        var lounge = plan.Area("wash-lounge");
        station.Parts.place.AddRoom("Light in the lounge",
            new(lounge.Least + new Vector3(-0.02f, 0, 0.1f), lounge.Most - new Vector3(0.12f, 0, 0.1f)));
        // If the player has just bought the car wash, they want to try it at once.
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
