using System.Numerics;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class PlaceTests : StationTest
{
    // Right below the forecourt. If anybody were on the wrong walk map, they would be in somebody's way there.
    static readonly Vector3 Middle = new(0, -40, -10);

    /// <summary>Opens a place that has only a floor with a pump in the middle, and a light of its own.</summary>
    Place OpenCellar()
    {
        var scene = Player.App.World.Add(new Scene("Cellar") { Position = Middle });
        var cellar = scene.Add(new Place { RoomLight = new() { Above = "#FF0000" } }).WithGround(new(-10, -20), new(10, 0));
        cellar.SetSky(Sky.Day with { Fog = 0, Glow = 1.15f });
        cellar.AddRoom("Vault", Box.Around(Middle, new(20, 8, 20)));
        var floor = scene.Add(new Node("Floor") { Position = new(0, -0.5f, 0), Scale = new(20, 1, 20) });
        floor.Add(new BoxCollider(Vector3.One));
        floor.Add(new WalkPiece(isFloor: true));
        scene.Add(Props.Make("pump"));
        scene.Open();
        return cellar;
    }

    [Fact]
    public void ThePlanPlacesItsModelsExceptThoseOfBusinesses()
    {
        var plan = new SitePlan("""
            {"groups": {"lot": [
              {"id": "seat", "model": "bench", "at": [3, 4], "y": 0.5, "yaw": 90},
              {"id": "hall", "model": "bin", "x": [0, 8], "z": [2, 8], "y": [1, 4], "when": "car_wash"}]}}
            """);
        Assert.Equal(["seat"], plan.Standing);
        var (seat, hall) = (plan.Make("seat"), plan.Make("hall"));
        Assert.Equal((new Vector3(3, 0.5f, 4), new Vector3(4, 1, 5)), (seat.Position, hall.Position));
        Assert.Equal(90, seat.Rotation.Yaw(), 0.01f);
    }

    [Fact]
    public void PeopleCanWalkInASecondPlaceWhileTheStationPauses()
    {
        var (station, player) = (The.Station.place, The.Player.player);
        var (version, sky) = (station.Map.Version, Player.App.Look.Sky);
        var cellar = OpenCellar();
        Assert.Equal(version, station.Map.Version);
        Assert.False(cellar.Map.IsFree(Middle, new()));
        Assert.Equal(sky, Player.App.Look.Sky);
        Assert.Equal(2, Player.App.Look.Rooms.Select(room => room.Light).Distinct().Count());

        var guest = cellar.Node.Add(Townspeople.Make(0, 2).At(new(0, 0, -4))).Get<Walker>()!;
        PlayerVisit.IsInside = true;
        cellar.Enter(player);
        The.Player.playerScript.PlaceAt(Middle + new Vector3(-5, 0, 0), 90);
        Player.Wait(0.1);
        var stopped = StationSimulationTime.Now;
        guest.GoTo(Middle + new Vector3(0, 0, 4));
        Player.WalkTo(Middle + new Vector3(5, 0, 0));

        Assert.True(Player.Until(() => guest.HasArrived, 10));
        Assert.True(Vector3.Distance(Middle + new Vector3(5, 0, 0), player.WorldPosition) < 1.5f);
        Assert.Equal(stopped, StationSimulationTime.Now);
        Assert.Equal(1.15f, Player.App.Look.Sky.Glow);
        Assert.Equal([guest, player.Get<Presence>()!], cellar.Map.People);
        Assert.DoesNotContain(player.Get<Presence>(), station.Map.People);

        station.Enter(player);
        cellar.Scene.Close();
        Assert.Equal(sky.Glow, Player.App.Look.Sky.Glow);
        Assert.Contains(player.Get<Presence>(), station.Map.People);
    }

    [Fact]
    public void TheCasinosModelsAreNotReadAtTheStart()
    {
        var assets = Player.App.Assets;
        var models = assets.Files.Where(file => file.StartsWith("models/casino/", StringComparison.Ordinal)).ToList();
        Assert.NotEmpty(models);
        Assert.DoesNotContain(models, assets.IsInMemory);
        Assert.True(assets.IsInMemory("models/pump.glb"));
    }
}
