using Tollaven.Engine;

namespace Tollaven;

/// <summary>The inside of the casino. It is far away from the town, so that nothing there is seen or heard.</summary>
public static class CasinoScene
{
    static readonly string[] folders = ["models/casino", "pictures/casino/table", "pictures/slot"];

    /// <summary>Builds the scene piece by piece. Returns the progress from 0 to 1 after each.</summary>
    public static IEnumerable<float> Build(Scene scene)
    {
        var plan = CasinoPlan.Read(scene.App.Assets);
        scene.At(plan.Root.At, plan.Root.Yaw);
        var space = plan.Rooms.Aggregate(Box.Empty, (all, room) => all.With(room.Box)).Grown(0.5f).Transformed(scene.World);
        var place = scene.Add(new Place([.. scene.App.Assets.FilesIn(folders)]) { RoomLight = CasinoRoom.Light })
            .WithGround(new(space.Least.X, space.Least.Z), new(space.Most.X, space.Most.Z));
        place.AddRoom("Light", space.Grown(1));
        place.SetSky(CasinoRoom.Sky, CasinoRoom.Bloom);
        foreach (var share in place.Preload())
            yield return share * 0.5f;

        var room = scene.Add(Props.Make("casino/casino_room"));
        scene.Add(new CasinoRoom(room.Part("Arrival")));
        CasinoDoor.FitExit(room.Part("Exit door"));
        scene.Add(new Node("Atmosphere") { Position = new(0, 1.5f, 0) }).Add(CasinoAtmosphere.InRoom(plan.Chimes));
        var (at, width, height) = plan.SalonPortal;
        var opening = Box.Around(at.Flat(height / 2), new(0.6f, height, width));
        var portal = scene.Add(new CasinoSalonPortal(plan.Room("salon").Grown(0.2f), opening));
        foreach (var part in room.Children.Where(part => part.Name != "Shadow" && part.Get<MeshView>() != null))
            portal.Watch(part);
        yield return 0.6f;

        Dictionary<string, Node> games = [];
        void Put(CasinoPlan.Game game, Node thing)
        {
            thing.Name = game.Name ?? game.Id;
            portal.Watch(games[game.Id] = scene.Add(thing.At(game.At, game.Yaw)));
        }

        foreach (var machine in plan.Machines)
        {
            Put(machine, SlotMachine.Make(machine.Theme!, machine.Id));
            yield return 0.6f + 0.2f * games.Count / plan.Machines.Length;
        }

        Put(plan.Table("roulette"), RouletteGame.Make());
        yield return 0.85f;

        Put(plan.Table("blackjack"), BlackjackGame.Make());
        yield return 0.9f;

        scene.Add(new CasinoCrowd(plan, games));
    }
}
