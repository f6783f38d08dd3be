using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Builds the charging lot by the west street, with its bays, chargers and attendant.</summary>
static class StationCharging
{
    public static void Build(Station station)
    {
        station.Scene.App.Look.Add(EvChargePlug.Cable);
        StationExpansions.WhenOwned(ChargingArea.Id, () => Open(station), "models/charging");
    }

    static void Open(Station station)
    {
        var (scene, plan) = (station.Scene, station.Plan);
        var lot = scene.Add(Props.Make("charging/charging_lot"));
        EveningLights.LightLamps(lot);

        Road RoadCalled(string id) => scene.Part(id).Get<Road>()!;
        var approach = RoadCalled("ev-approach");
        var bays = new EvChargingBay[EvChargingStation.Bays];
        for (var number = 1; number <= bays.Length; number++)
        {
            var id = $"ev-charger-{number}";
            var charger = EvCharger.Make(id, plan.Spot(id));
            var save = charger.Add(new StationSave(id, plan.Value(id, "open").GetBoolean()));
            bays[number - 1] = charger.bay = new(RoadCalled($"ev-bay-road-{number}"), approach, approach.stops[number - 1], charger,
                plan.Spot($"ev-pickup-{number}").Place, plan.Spot($"ev-plug-in-{number}").Place);
            lot.Add(charger.Node);
            var place = charger.Node.Position;
            lot.Add(new Node($"ev-charger-bay-{number}").At(place)).Add(new StationPlacementArea(PlacementArea.AreaTypes.Charger,
                new(place - new Vector3(0.8f, 0, 1), place + new Vector3(0.8f, 2, 1)), save, id));
        }
        var charging = lot.Add(new EvChargingStation(approach, bays, plan.Area("ev-lane")));
        charging.attendant = new(plan.Spot("ev-attendant-wait"), WorkerRoomRest.Bed(plan, "ev-attendant"), charging);
        scene.Add(Worker.Make(charging.attendant));
    }
}
