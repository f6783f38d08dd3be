using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Where people come from, where they queue and where they stroll.</summary>
static class StationPeople
{
    public static void Build(Station station)
    {
        var (scene, plan) = (station.Scene, station.Plan);
        foreach (var id in (string[])["register-staff-only", "goods-sill", "delivery-kerb"])
            scene.WalkMap.CloseToCustomers(plan.Area(id));
        foreach (var id in plan.Names.Where(id => id.StartsWith("lawn-", StringComparison.Ordinal)))
            scene.WalkMap.CloseToCustomers(plan.Area(id));
        var bay = plan.Area("delivery-bay");
        scene.WalkMap.CloseToCustomers(bay with { Least = bay.Least - new Vector3(0, 0, 0.7f) }); // including its kerb

        var line = MakeLine(plan, "register-queue", "register-stand");
        line.keptFree.Add(plan.Area("market-door-zone"));
        scene.Add(line.Node);
        scene.Add(new Node("Carried things")).Add(new CustomerComponents());
        var jar = CheckoutTipJar.Make();
        scene.Add(jar.Node.At(plan.Spot("tip-jar").Place, plan.Spot("tip-jar").Yaw));
        station.Parts.uiComponents.Add(new CheckoutPaymentScreens());
        var register = station.Parts.servicePoint =
            scene.Part("register").Add(new ServicePointManager(line, plan.Spot("register-stand"), jar));
        string[] streets = ["walk-in-1", "walk-in-2", "walk-in-3", "walk-in-4"];
        scene.Add(new Node("Customers"))
            .Add(new CustomerSpawner([.. streets.Select(id => plan.Spot(id).Place)], plan.Spot("market-entrance").Place,
                plan.Spot("lesson-customer").Place, register));

        var town = scene.Add(new Node("Passers-by")).Add(new FakeEnviromentManager());
        foreach (var id in (string[])["stroll-south", "stroll-west", "stroll-shore", "stroll-quay"])
            town.customerPaths.Add(new(plan.Path(id)));
    }

    internal static PaymentLine MakeLine(SitePlan plan, string queue, string counter)
    {
        var points = plan.Path(queue);
        var node = new Node(queue).At(points[0]);
        var ahead = node.Add(new Node("Counter") { Position = plan.Spot(counter).Place - points[0] });
        return node.Add(new PaymentLine(points[1..], ahead));
    }
}
