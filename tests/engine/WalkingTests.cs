using System.Numerics;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class WalkingTests : EngineTest
{
    static readonly Gait person = new();

    Walker Person(WalkMap map, Vector3 place)
    {
        var node = new Node("Person").At(place);
        var walker = node.Add(new Walker(person));
        node.Add(new WalkGround(map));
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
    public void PeopleOnTheSameSpotMoveApartInTheSameWayEveryTime()
    {
        (Vector3, Vector3) MoveApart()
        {
            var map = TwoRooms();
            var (one, other) = (Person(map, new(5, 0, 0)), Person(map, new(5, 0, 0)));
            for (var i = 0; i < 30; i++)
                app.Step(0.1);
            Assert.True(Vector3.Distance(one.Place, other.Place) > 0.5f);
            return (one.Place, other.Place);
        }
        Assert.Equal(MoveApart(), MoveApart());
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
            people.Add((Person(map, new(side * (3 + column * 1.2f), 0, (row - 2) * 1.2f)),
                new(-side * (5 + column * 1.5f), 0, (row - 2) * 1.5f)));
        }
        app.Step(1 / 60.0);
        foreach (var (walker, goal) in people)
            Assert.Equal(Route.Complete, walker.GoTo(goal));
        var (seconds, overlapping) = (0.0, 0.0);
        while (people.Any(each => !each.Walker.HasArrived) && seconds < 60)
        {
            app.Step(1 / 60.0);
            seconds += 1 / 60.0;
            for (var i = 0; i < people.Count; i++)
            {
                Assert.True(map.IsFree(people[i].Walker.Place, person));
                for (var j = 0; j < i; j++)
                    overlapping += Geometry.FlatDistance(people[i].Walker.Place, people[j].Walker.Place) < 0.4f ? 1 / 60.0 : 0;
            }
        }
        Assert.DoesNotContain(people, each => !each.Walker.HasArrived);
        Assert.InRange(overlapping, 0, 3);
    }

    [Fact]
    public void WalkingAllocatesNoMemory()
    {
        var map = TwoRooms();
        var people = Enumerable.Range(0, 20).Select(i => Person(map, new(i < 10 ? -5 : 5, 0, i % 10 - 4.5f))).ToList();
        foreach (var walker in people)
            walker.Add(new CapsuleCollider(0.35f, 2) { Centre = new(0, 1, 0) });
        var zone = scene.Add(new Node("Zone"));
        zone.Add(new BoxCollider(new(4, 3, 4)) { Trigger = true, Notices = true });
        app.Step(0.02);
        var made = 0L;
        for (var round = 0; round < 5; round++)
        {
            made = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < people.Count; i++)
                people[i].GoTo(new(round % 2 == i / 10 ? 6 : -6, 0, i % 10 - 4.5f));
            for (var i = 0; i < 1200; i++)
                app.Step(1 / 60.0);
            made = GC.GetAllocatedBytesForCurrentThread() - made;
        }
        // The lists may still grow a little. A single object per frame would be 30 kB.
        Assert.InRange(made, 0, 10_000);
    }

    /// <summary>A map like that of the station: street, pavements, pumps, and a market with two doors, shelves and a counter.</summary>
    static WalkMap Station()
    {
        var map = new WalkMap(new(-66.8f, -110.3f), new(76.7f, 28.9f));
        Floor(-66.8f, 76.7f, -110.3f, 28.9f, 0);
        Floor(-66.8f, 76.7f, -69.05f, -58, 0.2725f); // pavement across the street
        Floor(-18.6f, 9.5f, -10.4f, -9, 0.2725f);
        Floor(-4.4f, 9.5f, -13.9f, -10.4f, 0.2725f);
        Floor(-9, 6, -8.7f, 1.8f, 0.42f, Market);
        Floor(-2.3f, 0.5f, -9, -8.7f, 0.42f, Market);
        Floor(-7.9f, -6.3f, -9, -8.7f, 0.42f, Market);
        Floor(-10.4f, 8.6f, -19.934f, -17.334f, 0.12f);
        Wall(-9.3f, -7.9f, -9, -8.7f);
        Wall(-6.3f, -2.3f, -9, -8.7f);
        Wall(0.5f, 6.3f, -9, -8.7f);
        Wall(-9.3f, -9, -9, 2.1f);
        Wall(6, 6.3f, -9, 2.1f);
        Wall(-9.3f, 6.3f, 1.8f, 2.1f);
        Wall(1.2f, 4.6f, -5.95f, -5.15f); // register
        Wall(4.9f, 6.06f, -19.01f, -18.26f); // pump
        Wall(-1.35f, -0.45f, -19.134f, -18.134f); // fuel counter
        for (var i = 0; i < 9; i++)
            Wall(-8.1f + i * 1.45f, -6.76f + i * 1.45f, 1, 1.75f); // shelves
        return map;

        void Floor(float x0, float x1, float z0, float z1, float y, int area = 0) =>
            map.AddFloor(new((x0 + x1) / 2, y, (z0 + z1) / 2), new(x1 - x0, z1 - z0), area);
        void Wall(float x0, float x1, float z0, float z1) => map.AddObstacle(new((x0 + x1) / 2, 0, (z0 + z1) / 2), new(x1 - x0, z1 - z0));
    }

    const int Market = 3;

    [Fact]
    public void PathsLeadFromEveryWorkplaceToEveryOther()
    {
        var map = Station();
        var corners = new List<Vector3>();
        Vector3[] places =
        [
            new(60, 0.2725f, -60.6f), new(-0.9f, 0.42f, -6.9f), new(2.9f, 0.42f, -4.45f), new(5.35f, 0.42f, -2.25f), new(-6, 0.42f, 0.25f),
            new(-6.6f, 0.42f, -6.6f), new(5.78f, 0.12f, -19.684f), new(-2.1f, 0.12f, -18.634f), new(-9, 0, -15.5f), new(-60, 0, 25),
        ];
        foreach (var from in places)
        {
            foreach (var to in places)
            {
                Assert.Equal(Route.Complete, map.Path(from, to, person, corners));
                Assert.Equal(to, corners[^1]);
                var here = from;
                var walked = 0f;
                foreach (var corner in corners)
                {
                    Assert.True(map.Straight(here, corner, person, out _), $"{from} to {to} cuts a corner at {corner}");
                    walked += Vector3.Distance(here, corner);
                    here = corner;
                }
                Assert.InRange(walked, 0, Vector3.Distance(from, to) * 1.6f + 12);
            }
        }
    }

    [Fact]
    public void PathsAvoidFurnitureUntilItIsRemoved()
    {
        var map = Station();
        var corners = new List<Vector3>();
        var (outside, inside) = (new Vector3(-0.9f, 0.2725f, -11), new Vector3(-0.9f, 0.42f, -6.9f));
        Assert.Equal(Route.Complete, map.Path(outside, inside, person, corners));
        Assert.Single(corners);

        var freezer = map.AddObstacle(new(-0.9f, 0, -8.85f), new(2.4f, 0.9f), 10);
        Assert.Equal(Route.Complete, map.Path(outside, inside, person, corners));
        Assert.Contains(corners, corner => corner.X < -6); // through the goods door
        var crate = map.AddObstacle(new(-7.1f, 0, -8.85f), new(1.5f, 0.9f));
        Assert.Equal(Route.Partial, map.Path(outside, inside, person, corners));
        Assert.True(map.IsFree(corners[^1], person));
        freezer.Remove();
        crate.Remove();
        Assert.Equal(Route.Complete, map.Path(outside, inside, person, corners));
        Assert.Single(corners);

        var guest = new Gait(0.35f, 1u << Market);
        Assert.True(map.Nearest(outside, guest, 5, out var door));
        Assert.True(map.IsFree(door, guest));
        Assert.False(map.IsFree(outside, guest));
        Assert.False(map.Straight(inside, outside, guest, out var end));
        Assert.InRange(end.Z, -9.25f, -8.7f);
    }

    [Fact]
    public void WalkerFindsAnotherPathWhenAShelfBlocksTheDoor()
    {
        var map = Station();
        var shopper = Person(map, new(-0.9f, 0.2725f, -14));
        app.Step(0.02);
        shopper.GoTo(new(-6, 0.42f, 0.25f));
        for (var i = 0; i < 100; i++)
            app.Step(1 / 60.0);
        map.AddObstacle(new(-0.9f, 0, -8.85f), new(2.4f, 0.9f), 10);
        for (var i = 0; i < 15 * 60 && !shopper.HasArrived; i++)
        {
            app.Step(1 / 60.0);
            Assert.Equal(Route.Complete, shopper.GoTo(new(-6, 0.42f, 0.25f)));
        }
        Assert.True(shopper.HasArrived);
        Assert.Equal(0.42f, shopper.Node.Position.Y, 0.001f);

        // A shelf that is placed on the shopper pushes them aside.
        map.AddObstacle(shopper.Place, new(1.3f, 0.7f));
        for (var i = 0; i < 60; i++)
            app.Step(1 / 60.0);
        Assert.True(map.IsFree(shopper.Place, person));
    }
}
