using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The station and its town: what stands where, in the order it wakes.</summary>
public static class StationScene
{
    public const string Name = "B_Game Scene_Simulation";

    public static SitePlan Plan { get; private set; } = null!;

    /// <summary>Builds it piece by piece and tells after each how much of it stands.</summary>
    public static IEnumerable<float> Build(Scene scene)
    {
        var app = scene.App;
        Plan = new(app.Assets.Text("station/site-plan.json"));
        scene.Clock = StationSimulationTime.Clock;

        var reading = app.Assets.Preload([.. Scenery.Files(app), "models/pump.glb", "models/fuel_counter.glb", "models/fuel_tank.glb"]);
        while (!reading.IsDone)
            yield return reading.Progress * 0.6f;

        var town = scene.Add(new Node("Town"));
        foreach (var thing in Scenery.Make(app))
        {
            town.Add(thing);
            yield return 0.6f + 0.3f * town.Children.Count / 300;
        }
        town.Add(StationBounds.Make());

        var player = PlayerFactory.Make(Plan.Spot("player-start"));
        scene.Add(player);
        scene.Add(new Node(nameof(StationSceneBootstrap))).Add(new StationSceneBootstrap());
        scene.Add(new Node(nameof(StationSimulationPause))).Add(new StationSimulationPause());
        yield return 1;
    }
}
