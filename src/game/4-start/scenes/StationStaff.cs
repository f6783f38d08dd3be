using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The staff room, who sleeps where in it, and where each of them works.</summary>
static class StationStaff
{
    const float Mattress = 0.55f;

    /// <summary>The station's ground: all that lies south of the boat market's.</summary>
    static readonly Box ownGround = new(new(-70, -1, -60), new(45, 3, HarbourMarket.Ground.Least.Z));

    public static void Build(Station station)
    {
        var (scene, plan, parts) = (station.Scene, station.Plan, station.Parts);
        var room = scene.Part("staff-room");
        var entrance = scene.Add(new Node("Staff entrance").At(plan.Spot("staff-entrance").Place + Vector3.UnitY));
        scene.Add(new Node("Staff door").At(plan.Spot("staff-door").Place))
            .Add(new StaffRoomOnboardingDoor(room.Part("Left door"), room.Part("Right door"), room.Part("Blocker"), entrance));
        scene.Add(Props.Make("staff_furniture").At(plan.Spot("staff-door").Place));

        scene.Add(new Node("Staff")).Add(new WorkerHelperManager(scene.Add(new BuyWorkerUI())));
        var card = parts.uiComponents.Node.Add(new WorkerInformationUI());
        parts.uiComponents.keptClear.Add(card);
        card.Order = 0; // it hides no button
        parts.uiComponents.Add(new EachFrame(card.Look));

        var (first, second) = (parts.gasServicePointFirst, parts.gasServicePointSecond);
        Worker[] team =
        [
            new CashierWorker(WorkerData.Cashier, plan.Spot("cashier-wait"), Bed(plan, "cashier"), parts.servicePoint),
            new StockerWorker(WorkerData.Stocker, plan.Spot("stocker-wait"), Bed(plan, "stocker"), ownGround),
            new FuelWorker(WorkerData.Fueler1, plan.Spot("fueler-1-wait"), Bed(plan, "fueler"), first, second),
            new FuelWorker(WorkerData.Fueler2, plan.Spot("fueler-2-wait"), Bed(plan, "fueler-1"), second, first),
        ];
        foreach (var worker in team)
            scene.Add(Worker.Make(worker));
    }

    public static WorkerRoomRest Bed(SitePlan plan, string whose)
    {
        var bed = plan.Spot($"rest-{whose}");
        return new(bed with { Place = bed.Place with { Y = bed.Place.Y + Mattress } }, plan.Spot($"rest-{whose}-front").Place);
    }
}
