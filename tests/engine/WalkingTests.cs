using System.Diagnostics;
using System.Numerics;
using System.Text.Json;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class WalkingTests : IDisposable
{
    static readonly Gait person = new();

    readonly App app = App.WithoutWindow(Directory.CreateTempSubdirectory("tollaven").FullName);
    readonly Scene scene;

    public WalkingTests()
    {
        scene = app.World.Add(new Scene("Test"));
        scene.Open();
    }

    public void Dispose()
    {
        app.Dispose();
        Assert.Empty(app.Log.Errors);
        Directory.Delete(app.Folder, recursive: true);
    }

    Walker Person(WalkMap map, Vector3 place)
    {
        var node = new Node("Person").At(place);
        var walker = node.Add(new Walker(map, person));
        scene.Add(node);
        return walker;
    }

    /// <summary>Two rooms, and a door of 1.4 m between them at x 0.</summary>
    static WalkMap TwoRooms()
    {
        var map = new WalkMap(new(-15, -8), new(15, 8));
        map.AddFloor(default, new(30, 16));
        map.AddObstacle(new(0, 0, 4.35f), new(0.3f, 7.3f));
        map.AddObstacle(new(0, 0, -4.35f), new(0.3f, 7.3f));
        return map;
    }

    [Fact]
    public void ThirtyPeopleGetThroughOneDoorFromBothSides()
    {
        var map = TwoRooms();
        var people = new List<(Walker Walker, Vector3 Goal)>();
        for (var i = 0; i < 30; i++)
        {
            var side = i % 2 == 0 ? -1 : 1;
            var (row, column) = (i / 2 % 5, i / 10);
            people.Add((Person(map, new(side * (3 + column * 1.2f), 0, (row - 2) * 1.2f)), new(-side * (5 + column * 1.5f), 0, (row - 2) * 1.5f)));
        }
        app.Step(1 / 60.0);
        foreach (var (walker, goal) in people)
            Assert.Equal(Route.Complete, walker.GoTo(goal));
        var seconds = 0.0;
        var inside = 0;
        var frames = 0;
        var longest = 0.0;
        while (people.Any(each => !each.Walker.HasArrived) && seconds < 90)
        {
            app.Step(1 / 60.0);
            seconds += 1 / 60.0;
            foreach (var (walker, _) in people)
            {
                Assert.True(map.IsFree(walker.Place, person));
                longest = Math.Max(longest, walker.Stuck);
                foreach (var (other, _) in people)
                {
                    frames++;
                    if (other != walker && Geometry.FlatDistance(walker.Place, other.Place) < 0.4f)
                        inside++;
                }
            }
        }
        Console.WriteLine($"all through after {seconds:0.0} s, in each other {inside / 2.0 / 60:0.00} person-seconds, stuck {longest:0.0}");
        Assert.True(seconds < 60, $"{people.Count(each => !each.Walker.HasArrived)} people still on their way");
    }
}
