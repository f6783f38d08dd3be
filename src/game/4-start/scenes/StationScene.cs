using Tollaven.Engine;

namespace Tollaven;

/// <summary>Builds the station and its town.</summary>
public static class StationScene
{
    public const string Name = "B_Game Scene_Simulation";

    /// <summary>
    /// The order matters, because components start in the order in which they are built. Registries come before code that searches them,
    /// and components that load saved values before those that read them.
    /// </summary>
    static readonly Action<Station>[] builders =
    [
        StationBalances.Build,
        StationHud.Build,
        StationPlayer.Build,
        StationLight.Build,
        StationDay.Build,
        StationTasks.Build,
        StationMarket.Build,
        StationOrders.Build,
        StationPeople.Build,
        StationForecourt.Build,
        StationFurnishing.Build,
        StationStaff.Build,
        StationCues.Build,
        static station => Startup.Businesses.ToList().ForEach(area => area.Build(station)),
        RentAway.Build,
        StationLots.Build,
        StationCafes.Build,
        StationLessons.Build,
        StationCasino.Build,
        StationStory.Build,
    ];

    /// <summary>Builds the scene piece by piece. Returns the progress from 0 to 1 after each.</summary>
    public static IEnumerable<float> Build(Scene scene)
    {
        var app = scene.App;
        scene.Clock = StationSimulationTime.Clock;
        string[] files = [.. app.Assets.FilesIn(["models"]), .. Startup.Businesses.OfType<ShopArea>().SelectMany(shop => shop.Models)];
        var place = scene.Add(new Place(files)).WithGround(StationGround.Least, StationGround.Most);
        foreach (var share in place.Preload())
            yield return share * 0.6f;

        var registry = scene.Add(new Node("Components"));
        var station = new Station(scene, registry.Add(new SimulationGameComponents()),
            registry.Add(new SimulationSceneComponents { place = place, plan = SitePlan.Read(app.Assets) }));

        var town = scene.Add(new Node("Town"));
        town.Add(StationBounds.Make(station.Plan));
        foreach (var (thing, share) in Scenery.Make(app, station.Plan))
        {
            town.Add(thing);
            yield return 0.6f + 0.2f * share;
        }
        for (var i = 0; i < builders.Length; i++)
        {
            builders[i](station);
            yield return 0.8f + 0.2f * i / builders.Length;
        }
        scene.Add(new Node(nameof(StationSimulationPause))).Add(new StationSimulationPause());
        scene.Add(new Node(nameof(StationSceneBootstrap))).Add(new StationSceneBootstrap());
    }
}
