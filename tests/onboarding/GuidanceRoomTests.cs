using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class GuidanceRoomTests : FirstDayTest
{
    [Fact]
    public void ThePointerLeadsThroughTheDoorToTheFridge()
    {
        FollowTo("STOCK YOUR FRIDGE");
        Player.WalkTo(new(8, 0.3f, -12));
        float DistanceFromPointer(Vector3 place) => Geometry.FlatDistance(place, The.Hud.itemPointer.Target!.WorldPosition);
        Assert.InRange(DistanceFromPointer(Player.PlaceOf("market-door")), 0, 1.8f);
        Player.WalkTo(Player.PlaceOf("market-entrance"));
        Player.Wait(1); // the pointer looks for the way once a second
        Assert.InRange(DistanceFromPointer(Lessons.Guidance.Goal!.WorldPosition), 0, 1);
    }

    [Fact]
    public void NoPinCoversTheFillerAndTheHelperDoesntCoverTheExitButton()
    {
        FollowTo("CONNECT THE NOZZLE");
        Player.Wait(1.5);
        Assert.True(The.Hud.itemPointer.IsOverItsTarget);
        var filler = Player.App.Look.Camera.ToScreen(Station.Below().Select(node => node.Get<CarFuelPlace>())
            .Single(place => place is { ConditionForFrame: true })!.NextStop);
        Assert.DoesNotContain(Station.Below().OfType<ServicePin>(),
            pin => pin.IsVisible && pin.Opacity > 0 && pin.OnScreen.Grown(20).Contains(new(filler.X, filler.Y)));

        FollowTo("TAKE THE PAYMENT");
        Player.Wait(1);
        var exit = The.Player.player.Get<SimulationPlayerController>()!.counter!.ExitButton;
        Assert.True(exit.IsVisible);
        Assert.False(Lessons.Guidance.Presentation.helper.OnScreen.Overlaps(exit.OnScreen));
    }
}
