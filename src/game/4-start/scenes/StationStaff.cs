using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The staff room, the window for hiring, and all workers.</summary>
static class StationStaff
{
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
        card.Order = 0; // behind all buttons
        parts.uiComponents.Add(new EachFrame(card.Look));

        foreach (var worker in StaffArea.Team)
            scene.Add(Worker.Make(worker.Joins!(station)));
    }
}
