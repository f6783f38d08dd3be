using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class WalkTests : StationTest
{
    [Fact]
    public void PlayersCanWalkTheWholeStationButNotLeaveIt()
    {
        Game.Store.Set(CasinoIntro.StateKey, 0); // otherwise the player would be taken into the casino
        foreach (var place in (string[])
            ["market-entrance", "register-stand", "pump-1-stand", "fuel-counter-1-stand", "delivery-bay", "quay", "casino-ring"])
            Player.WalkTo(Player.PlaceOf(place));

        // Walks long enough to cross the town in every direction.
        foreach (var heading in (float[])[0, 90, 180, 270, 45, 135, 225, 315])
        {
            The.Player.playerScript.Reset();
            Player.Look(heading, 0);
            Player.Hold("W", 20);
            var end = The.Player.Feet;
            Assert.InRange(end.Y, -0.1f, 1);
            Assert.InRange(end.X, -67, 77);
            Assert.InRange(end.Z, -111, 62);
        }
    }

    [Fact]
    public void MouseTurnsTheViewOnlyWhileItIsCaptured()
    {
        Player.Look(90, 20);
        Assert.Equal(90, The.Player.player.WorldRotation.Yaw(), 0);
        Player.Tap("Escape");
        Assert.False(Player.App.Input.CapturesMouse);
        var before = The.Player.player.WorldRotation.Yaw();
        Player.App.Input.Send(new(Engine.DeviceEventKind.PointerMoved) { Place = new Vector2(50, 50), Moved = new Vector2(200, 0) });
        Player.Step();
        Assert.Equal(before, The.Player.player.WorldRotation.Yaw(), 3);
    }

    [Fact]
    public void ThereIsGroundWhereverThePlayerCanWalk()
    {
        const float Step = 0.5f, Radius = 0.48f;
        StationExpansions.Grant(StraitArea.Id); // the dock is fenced off until the player owns it
        Player.Wait(3);
        var (physics, solid) = (Player.App.Physics, ~Layers.Mask(Layers.Player, Layers.Customer, Layers.Car));
        var touched = new Collider[1];
        var start = The.Player.Feet;
        HashSet<Vector3> reached = [start];
        for (var edge = new Queue<Vector3>(reached); edge.TryDequeue(out var here);)
        {
            Assert.True(physics.Ray(new(here with { Y = 0.8f }, -Vector3.UnitY), 0.9f, out _, solid), $"No ground at {here}");
            Assert.True(here is { X: > -67 and < 77, Z: > -74 and < 60 }, $"Out of town at {here}");
            foreach (var way in (Vector3[])[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ])
            {
                var there = here + way * Step;
                if (!reached.Contains(there)
                    && physics.InCapsule(there with { Y = 1.3f }, there with { Y = 1.8f }, Radius, touched, solid) == 0)
                {
                    reached.Add(there);
                    edge.Enqueue(there);
                }
            }
        }
        Assert.Contains(reached, place => place.Z > 55); // as far as the fuel dock
        // Players can't get behind the houses and the casino, where there is nothing to see.
        Assert.DoesNotContain(reached, place => place is { X: < -57 or > 65, Z: > -33 and < 1 } or { X: > 72, Z: > 1 });
    }

    [Fact]
    public void ALongDragTurnsTheViewAndAClickCapturesTheMouse()
    {
        float Yaw() => The.Player.player.WorldRotation.Yaw();
        var before = Yaw();
        Player.Tap("Escape");
        Player.Drag(new(500, 300), new(700, 301));
        Player.Wait(1);
        Assert.Equal(200 * 1.3 * 180 / 720, Geometry.AngleTo(before, Yaw()), 1);
        Assert.Equal(0, The.Player.controller.Pitch);
        Assert.False(Player.App.Input.CapturesMouse);

        before = Yaw();
        Player.Drag(new(500, 300), new(510, 300));
        Player.Wait(0.5);
        Assert.Equal(before, Yaw());
        Assert.True(Player.App.Input.CapturesMouse);
    }

    [Fact]
    public void TurningTheViewByCodeCancelsTheLastDrag()
    {
        Player.Tap("Escape");
        Player.Drag(new(500, 300), new(900, 500));
        The.Player.lookZone.ApplyViewRotation(Geometry.Turn(-30, 20));
        Player.Wait(0.5);
        Assert.Equal(0, Geometry.AngleTo(-30, The.Player.player.WorldRotation.Yaw()), 2);
        Assert.Equal(20, The.Player.controller.Pitch, 2);
    }

    [Fact]
    public void TheStationPausesDuringAVisitToTheCasino()
    {
        Player.LetItGetBusy();
        Node[] movers =
            [.. Station.InChildren<Walker>().Select(walker => walker.Node), .. The.Traffic.Cars.Select(car => car.Node)];
        string Moment() =>
            $"{StationSimulationTime.Now} {Facts.Read(Player, "hour")} {string.Join(' ', movers.Select(node => node.WorldPosition))}";
        try
        {
            PlayerVisit.IsInside = true;
            Player.Wait(0.1);
            var before = Moment();
            Player.Wait(20);
            Assert.Equal(before, Moment());
        }
        finally
        {
            PlayerVisit.IsInside = false;
        }
        var left = StationSimulationTime.Now;
        Player.Wait(1);
        Assert.Equal(left + 1, StationSimulationTime.Now, 0.05);
    }

    [Theory]
    [InlineData(0.05f, 0)]
    [InlineData(0.54f, 4)]
    [InlineData(1.5f, 8)]
    public void TheStickAppearsAtTheFirstTouchAndItsPushSetsTheSpeed(float pushed, float speed)
    {
        var (stick, input) = ((Element)Station.Part("Stick"), Player.App.Input);
        Assert.False(stick.IsActive);
        Player.Look(90, 0);
        input.Tap(new(640, 100));
        Player.Wait(0.1);
        var ring = stick.OnScreen;
        input.Send(new(DeviceEventKind.PointerPressed) { PointerId = 0, Place = ring.Centre });
        input.Send(new(DeviceEventKind.PointerMoved) { PointerId = 0, Place = ring.Centre - new Vector2(0, pushed * ring.Height / 2) });
        Player.Wait(0.6);
        Assert.Equal(speed, The.Player.playerScript.CurrentSpeed, 0.15);

        // Taking away the player's controls also releases the stick.
        using (The.Player.playerScript.StopControl())
            Player.Wait(0.1);
        Player.Wait(0.3);
        Assert.Equal(0, The.Player.playerScript.CurrentSpeed);
    }
}
