using System.Numerics;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class PhysicsTests : EngineTest
{
    public PhysicsTests()
    {
        // The ground is added before its scene opens, so triggers don't report it.
        var ground = app.World.Add(new Scene("Ground"));
        ground.Add(new Node("Block").At(new(0, -0.5f, 0))).Add(new BoxCollider(new(200, 1, 200)));
        ground.Open();
    }

    Node Block(Vector3 middle, Vector3 size, float yaw = 0, bool trigger = false)
    {
        var block = scene.Add(new Node("Block").At(middle, yaw));
        block.Add(new BoxCollider(size) { Trigger = trigger, Notices = trigger });
        return block;
    }

    Character Player(Vector3 feet)
    {
        var node = new Node("Player") { Tag = "Player" }.At(feet);
        var player = node.Add(new Character(0.5f, 2.3f));
        scene.Add(node);
        return player;
    }

    void Walk(Character player, Vector3 speed, float seconds, float frame = 1 / 60f)
    {
        for (var time = 0f; time < seconds; time += frame)
        {
            app.Step(frame);
            player.Move((speed + new Vector3(0, -2, 0)) * app.Game.Delta);
        }
    }

    [Theory]
    [InlineData(1 / 60f)]
    [InlineData(0.1f)]
    public void PlayerStopsAtWallsSlidesAlongThemAndRestsInCorners(float frame)
    {
        Block(new(0, 2, 5.1f), new(20, 4, 0.2f)); // north wall, its face at z 5
        Block(new(5.1f, 2, 0), new(0.2f, 4, 20), yaw: 0); // east wall
        var player = Player(default);
        Walk(player, new(0, 0, 8), 2, frame);
        Assert.Equal(4.5f, player.Node.Position.Z, 0.03f);
        Walk(player, new(-4, 0, 4), 0.5f, frame);
        Assert.InRange(player.Node.Position.X, -2.5f, -1.9f);
        Assert.Equal(4.5f, player.Node.Position.Z, 0.03f);
        Walk(player, new(8, 0, 8), 3, frame);
        Assert.Equal(4.5f, player.Node.Position.X, 0.03f);
        Assert.Equal(4.5f, player.Node.Position.Z, 0.03f);
        Assert.True(player.Velocity.Length() < 0.5f);
    }

    [Fact]
    public void PlayerStuckBetweenTwoBoxesCanWalkOutButNotBackIn()
    {
        Block(new(-0.95f, 0.21f, 0), new(1, 0.42f, 0.7f));
        Block(new(0.95f, 0.21f, 0), new(1, 0.42f, 0.7f));
        var player = Player(default);
        Walk(player, new(1, 0, -8), 0.3f);
        Assert.InRange(player.Node.Position.Z, -2.6f, -1.5f);
        Walk(player, new(-1, 0, 8), 1);
        Assert.InRange(player.Node.Position.Z, -0.9f, -0.4f);
    }

    [Fact]
    public void PlayerClimbsKerbsButNotBoxesAndStaysOnTheGroundOnTheWayDown()
    {
        Block(new(0, 0.13625f, 10), new(40, 0.2725f, 10)); // a pavement from z 5 to 15
        Block(new(0, 0.48f, 14), new(40, 0.42f, 1)); // a row of boxes on it
        var player = Player(default);
        Walk(player, new(0, 0, 8), 2);
        Assert.Equal(0.2725f, player.Node.Position.Y, 0.01f);
        Assert.Equal(13, player.Node.Position.Z, 0.03f);
        for (var i = 0; i < 200; i++)
        {
            Walk(player, new(0, 0, -8), 1 / 60f);
            Assert.True(player.OnGround);
        }
        Assert.Equal(0, player.Node.Position.Y, 0.01f);
    }

    [Fact]
    public void PlayerNeverSlipsThroughAWallOfFurniture()
    {
        var chance = app.Random("furniture");
        for (var i = 0; i < 40; i++) // a ring of shelves, each turned a little
        {
            var angle = i * 9;
            var way = Geometry.Turn(angle).Forward();
            Block(way * 6 + new Vector3(0, 1, 0), new(1.34f, 2, 0.3f), angle + chance.Between(-25, 25));
        }
        var player = Player(default);
        for (var i = 0; i < 300; i++)
        {
            Walk(player, Geometry.Turn(chance.Between(0, 360)).Forward() * 8, 0.4f, 0.05f);
            Assert.InRange(player.Node.Position.Length(), 0, 6);
        }
    }

    sealed class Reporter(List<string> reports) : Component
    {
        protected override void TriggerEntered(Collider other) => reports.Add($"+{other.Node.Name}");
        protected override void TriggerLeft(Collider other) => reports.Add($"-{other.Node.Name}");
    }

    [Fact]
    public void TriggersReportEachVisitorOnceWhenEnteringAndOnceWhenLeaving()
    {
        var reports = new List<string>();
        var shop = app.World.Add(new Scene("Shop"));
        var door = new Node("Door").At(new(0, 1, 5));
        door.Add(new BoxCollider(new(3, 2, 2)) { Trigger = true, Notices = true });
        door.Add(new Reporter(reports));
        var frame = new Node("Frame").At(new(0, 1, 5));
        frame.Add(new BoxCollider(new(3, 2, 0.2f)));
        shop.Add(door);
        shop.Add(frame);
        shop.Open();
        var people = new Node[3];
        for (var i = 0; i < 3; i++)
        {
            people[i] = new Node($"{i}").At(new(i - 1, 0, 0));
            people[i].Add(new CapsuleCollider(0.35f, 2) { Centre = new(0, 1, 0) });
            scene.Add(people[i]);
        }
        app.Step(0.02);
        Assert.Empty(reports);

        foreach (var person in people)
            person.Position += new Vector3(0, 0, 5);
        app.Step(0.02);
        Assert.Equal(["+0", "+1", "+2"], reports);

        reports.Clear();
        people[0].Position = default;
        people[1].Destroy();
        people[2].Active = false;
        app.Step(0.02);
        Assert.Equal(["-0", "-1", "-2"], reports.Order());

        // An inactive trigger reports nothing. Once it is active again, it reports who has left in the meantime.
        reports.Clear();
        people[2].Active = true;
        app.Step(0.02);
        door.Active = false;
        people[2].Destroy();
        app.Step(0.02);
        Assert.Equal(["+2"], reports);
        door.Active = true;
        app.Step(0.02);
        Assert.Equal(["+2", "-2"], reports);
    }

    [Fact]
    public void CarriedTriggerNoticesWallsAndOtherTriggers()
    {
        var reports = new List<string>();
        Block(new(0, 1, 5), new(4, 2, 0.2f)).Name = "Wall";
        Block(new(3, 1, 0), new(2, 2, 2), trigger: true).Name = "Zone";
        var player = Player(new(0, 0.1f, -1));
        var shelf = new Node("Shelf").At(new(0, 0, 1));
        shelf.Add(new BoxCollider(new(1.3f, 2, 0.7f)) { Trigger = true, Notices = true, Centre = new(0, 1, 0) });
        shelf.Add(new BoxCollider(new(1.3f, 2, 0.7f)) { Centre = new(0, 1, 0) });
        shelf.Add(new Reporter(reports));
        player.Node.Add(shelf);
        app.Step(0.02);
        player.PlaceAt(new(0, 0.1f, 3.8f));
        app.Step(0.02);
        player.PlaceAt(new(2.5f, 0.1f, -1));
        app.Step(0.02);
        Assert.Equal(["+Wall", "-Wall", "+Zone"], reports);
    }

    Body AddBox(Vector3 bottom)
    {
        var node = new Node("Box").At(bottom);
        var body = node.Add(new Body());
        node.Add(new BoxCollider(new(1, 0.42f, 0.69f)) { Centre = new(0, 0.21f, 0) });
        scene.Add(node);
        return body;
    }

    [Fact]
    public void DeliveredBoxesSlideToTheKerbAndStacksComeToRest()
    {
        Block(new(10, 0.1f, 0), new(0.3f, 0.2f, 10));
        var thrown = AddBox(new(0, 0.3f, 0));
        thrown.Velocity = new(8, 0, 0);
        var stack = Enumerable.Range(0, 4).Select(i => AddBox(new(0, 0.05f + i * 0.45f, 20))).ToList();
        for (var i = 0; i < 360; i++)
            app.Step(1 / 60.0);
        Assert.True(thrown.IsResting);
        Assert.InRange(thrown.Node.Position.X, 1, 9.4f);
        for (var i = 0; i < 4; i++)
        {
            Assert.True(stack[i].IsResting);
            Assert.Equal(i * 0.42f, stack[i].Node.Position.Y, 0.05f);
            Assert.Equal(0, stack[i].Node.Position.X, 0.02f);
        }

        // When the lowest box disappears, the others fall.
        stack[0].Node.Destroy();
        for (var i = 0; i < 200; i++)
            app.Step(1 / 60.0);
        Assert.Equal(0, stack[1].Node.Position.Y, 0.03f);
        Assert.True(stack[3].IsResting);
    }

    [Fact]
    public void FallingBoxStopsWhileItsClockIsPausedAndThenFallsOn()
    {
        var station = app.Game.Child();
        var box = AddBox(new(0, 8, 0));
        box.Node.Clock = station;
        for (var i = 0; i < 30; i++)
            app.Step(1 / 60.0);
        var (height, speed) = (box.Node.Position.Y, box.Velocity.Y);
        station.Paused = true;
        app.Step(1 / 60.0);
        var moves = box.Node.Moves;
        for (var i = 0; i < 60; i++)
            app.Step(1 / 72.0);
        Assert.Equal(moves, box.Node.Moves);
        Assert.Equal(height, box.Node.Position.Y, 0.1f);
        station.Paused = false;
        app.Step(1 / 60.0);
        Assert.Equal(speed, box.Velocity.Y, 0.3f);

        // Without its body, it stays where it is put. With a new one, it can be thrown from there.
        box.Destroy();
        box.Node.Position = new(0, 1, 50);
        for (var i = 0; i < 30; i++)
            app.Step(1 / 60.0);
        Assert.Equal(new Vector3(0, 1, 50), box.Node.Position);
        box = box.Node.Add(new Body());
        box.Velocity = new(0, 0, 8);
        for (var i = 0; i < 15; i++)
            app.Step(1 / 60.0);
        Assert.InRange(box.Node.Position.Z, 51.5f, 52.1f);
    }

    [Fact]
    public void QueriesSeeChangesAtOnce()
    {
        var box = Block(new(0, 1, 10), new(2, 2, 2));
        var north = new Ray(new(0, 1, 0), Vector3.UnitZ);
        Assert.True(app.Physics.Ray(north, 50, out var hit));
        Assert.Equal((box, 9f), (hit.Node, hit.Distance));
        Assert.Equal(-1, hit.Normal.Z, 0.001f);

        box.Position = new(0, 1, 20);
        box.Scale = new(1, 1, 4);
        Assert.True(app.Physics.Ray(north, 50, out hit));
        Assert.Equal(16, hit.Distance, 0.001f);
        Assert.Equal(8, hit.Collider.Bounds.Size.Z, 0.001f);
        Assert.Equal(16, hit.Collider.Closest(new(0, 1, 0)).Z, 0.001f);

        // A ray that starts inside a collider only hits what is behind it.
        var behind = Block(new(0, 1, 30), new(2, 2, 2), trigger: true);
        var inside = new Ray(new(0, 1, 20), Vector3.UnitZ);
        Assert.False(app.Physics.Ray(inside, 50, out _));
        var hits = new RayHit[4];
        Assert.Equal(1, app.Physics.Ray(inside, 50, hits, triggers: true));
        Assert.Equal(behind, hits[0].Node);

        Assert.Equal(2, app.Physics.Ray(north, 50, hits, triggers: true));
        Assert.Equal([box, behind], hits[..2].Select(each => each.Node));

        var found = new Collider[4];
        Assert.Equal(1, app.Physics.InBox(new(1.5f, 1, 20), new(1.2f, 1, 1), Quaternion.Identity, found));
        Assert.Equal(0, app.Physics.InBox(new(1.8f, 1, 20), new(1.2f, 1, 1), Quaternion.Identity, found));
        Assert.Equal(1, app.Physics.InBox(new(1.8f, 1, 20), new(1.2f, 1, 1.2f), Geometry.Turn(45), found));
        Assert.Equal(1, app.Physics.InCapsule(new(0, 2.5f, 20), new(0, 3, 20), 0.6f, found));
        Assert.True(app.Physics.Sweep(new(1.2f, 0.5f, 0), new(1.2f, 1.5f, 0), 0.3f, Vector3.UnitZ, 50, out hit));
        Assert.InRange(hit.Distance, 15.7f, 16);

        box.Active = false;
        Assert.Equal(0, app.Physics.InCapsule(new(0, 2.5f, 20), new(0, 3, 20), 0.6f, found));
        Assert.False(app.Physics.Ray(north, 50, out _));
    }
}
