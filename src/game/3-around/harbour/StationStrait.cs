/*
 * Sets up the quay edge, the fairway and the passing boats straight away, and leaves the dock to a
 * callback that waits until the business is owned. BuildDock gathers the whole dock under one
 * node, which joins the scene as its last step.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Builds the strait with its boats, and the fuel dock once it is bought.</summary>
static class StationStrait
{
    public static void Build(Station station)
    {
        var (strait, plan) = (station.Scene.Add(new Node("Strait")), station.Plan);
        strait.Add(StraitQuayEdge.Make(plan));
        // BerthTrip reads its lane and its end points from here through The.Fairway, so this must
        // exist before a boat sails in.
        strait.Add(new Fairway(plan.Spot("boats-in").Place, plan.Spot("boats-out").Place));
        strait.Add(new StraitBoatTraffic());
        StationExpansions.WhenOwned(StraitArea.Id, () => BuildDock(station), "models/dock");
    }

    static void BuildDock(Station station)
    {
        var (site, plan) = (new Node("Boat Fuel"), station.Plan);
        site.Add(plan.Make("dock-dressing"));
        site.Add(plan.Make("dock-bench"));
        site.Add(plan.Make("dock-kiosk")).Add(new BoatFuelKiosk());
        FuelPriceSettingsEntry.Install(site.Add(plan.Make("dock-price-board")));
        DockPump[] pumps = [DockPump.Make(1, plan.Spot("dock-pump-1")), DockPump.Make(2, plan.Spot("dock-pump-2"))];
        foreach (var pump in pumps)
            site.Add(pump.Node);
        float[] berths = [plan.Spot("dock-berth-1").Place.X, plan.Spot("dock-berth-2").Place.X];
        // The worker is given this dock, so the dock has to be made first.
        var dock = site.Add(new MarinaFuelDock(plan.Path("dock-boats"), berths, pumps));

        site.Add(Worker.Make(new MarinaFuelWorker(plan.Spot("dock-duty"), WorkerRoomRest.Bench(plan, "dock-bench"), dock)));

        // Comes after the parts are added, because it is handed the site as a whole.
        EveningLights.LightLamps(site);
        station.Parts.place.AddRoom("Light in dock-kiosk", plan.Area("dock-kiosk").Grown(-0.04f));
        station.Scene.Add(site);
    }
}
