using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Sends the casino's owner across a busy station and back.</summary>
public sealed class CasinoHostWalkTests
{
    public static readonly Vector3 Doorstep = new(44.5f, 0, 9.5f);

    public static TheoryData<int> Seeds => [.. Enumerable.Range(1, 20)];

    static CarManager Traffic => The.Traffic;

    [Theory]
    [MemberData(nameof(Seeds))]
    public void TheOwnerArrivesDespiteBoxesAndCarsInHisWay(int seed)
    {
        using var player = new Visitor(new Visit { Seed = seed, Start = seed % 2 == 0 ? Start.Grown : Start.Open }).WaitForStation();
        var luck = new Chance(seed, "host");
        VehiclesArea.OpenPumps();
        player.Hover(new(0, 20, 0), 0, 0);
        var (map, gait) = (CasinoHostNavigation.Map, CasinoHostNavigation.Gait);
        Assert.True(map.Nearest(new(luck.Between(-20, 10), 0, luck.Between(-40, -36)), gait, 3, out var goal));

        // The path that he would take without any obstacles.
        var way = new List<Vector3>();
        map.Path(Doorstep, goal, gait, way);
        var steps = way.Prepend(Doorstep).Zip(way).SelectMany(leg => Enumerable.Range(0, (int)Vector3.Distance(leg.First, leg.Second))
            .Select(metres => leg.First + Vector3.Normalize(leg.Second - leg.First) * metres)).ToList();
        var boxes = Enumerable.Range(0, 12).Select(_ => steps[luck.Whole(4, steps.Count - 4)] + luck.InBall().Flat() * 0.4f)
            .Select(place => player.Station!.Add(ProductBox.Make(Catalogue.Items[0]).Node.At(place.Flat(place.Y + 0.3f)))).ToList();
        var (road, at) = luck.Pick([.. Traffic.Roads.Where(road => road.isFuelPath)
            .SelectMany(road => Enumerable.Range(0, (int)road.Length).Select(at => (road, at)))
            .Where(spot => steps.SkipLast(4).Any(step => spot.road.FootprintAt(spot.at, 1, 1).DistanceTo(step) == 0))]);
        Traffic.SpawnCar(road, at).pathFollower.isPaused = true;
        player.Wait(luck.Between(1, 10));

        var host = CasinoHostActor.Spawn(Doorstep, 270, The.Player.playerCamera);
        var (inCars, inBoxes) = (0, 0);
        player.Stepped = () =>
        {
            var feet = host.Node.WorldPosition;
            inCars += Traffic.Cars.Count(car => car.pathFollower.Footprint.DistanceTo(feet) == 0);
            inBoxes += boxes.Count(box => !box.IsDestroyed && Geometry.FlatDistance(box.WorldPosition, feet) < 0.3f);
            if (player.App.Real.Now % 3 < 0.02)
                Traffic.CallCustomer(luck.Pick([.. Traffic.Roads.Where(road => road.isFuelPath)]));
        };
        foreach (var (walk, end) in new[] { (host.Approach(goal), goal), (host.LeadTo(Doorstep, host.Head, null), Doorstep) })
        {
            var walking = host.Run(walk);
            Assert.True(player.Until(() => walking.IsDone, 90));
            Assert.False(host.MovementFailed, $"The owner gave up at {host.Node.WorldPosition}.");
            Assert.InRange(Geometry.FlatDistance(host.Node.WorldPosition, end), 0, 0.16f);
        }
        Assert.True(host.ArrivedAtEscortDestination);
        Assert.Equal((0, 0), (inCars, inBoxes));
        Assert.Empty(player.App.Log.Errors);
    }
}
