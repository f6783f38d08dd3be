using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class WalkTests : StationTest
{
    [Fact]
    public void WholeStationCanBeWalkedAndNobodyLeavesIt()
    {
        foreach (var place in (string[])["market-entrance", "register-stand", "pump-1-stand", "fuel-counter-1-stand", "delivery-bay", "quay", "casino-ring"])
            Player.WalkTo(Player.PlaceOf(place));

        // Straight on for long enough to cross the town in every direction.
        foreach (var heading in (float[])[0, 90, 180, 270, 45, 135, 225, 315])
        {
            Player.Player.playerScript.Reset();
            Player.Look(heading, 0);
            Player.Hold("W", 20);
            var end = Player.Player.player.WorldPosition;
            Assert.InRange(end.Y, -0.1f, 1);
            Assert.InRange(end.X, -67, 77);
            Assert.InRange(end.Z, -111, 62);
        }
    }

    [Fact]
    public void MouseTurnsTheViewOnlyWhileItIsCaptured()
    {
        Player.Look(90, 20);
        Assert.Equal(90, Player.Player.player.WorldRotation.Yaw(), 0);
        Player.Tap("Escape");
        Assert.False(Player.App.Input.CapturesMouse);
        var before = Player.Player.player.WorldRotation.Yaw();
        Player.App.Input.Send(new(Engine.DeviceEventKind.PointerMoved) { Place = new Vector2(50, 50), Moved = new Vector2(200, 0) });
        Player.Step();
        Assert.Equal(before, Player.Player.player.WorldRotation.Yaw(), 3);
    }
}
