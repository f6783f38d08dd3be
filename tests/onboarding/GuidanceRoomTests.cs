using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class GuidanceRoomTests : FirstDayTest
{
    [Fact]
    public void NothingHidesTheWayOutOfACounterOrTheFillerThatTheHelperSpeaksOf()
    {
        FollowTo("CONNECT THE NOZZLE");
        Player.Wait(1.5);
        Assert.True(The.Hud.itemPointer.IsOverItsTarget);
        var filler = Player.App.Look.Camera.ToScreen(Station.Below().Select(node => node.Get<CarFuelPlace>())
            .Single(place => place is { ConditionForFrame: true })!.NextStop);
        Assert.DoesNotContain(Station.Below().OfType<StationServiceAlertIndicator>(),
            pin => pin.IsVisible && pin.Opacity > 0 && pin.OnScreen.Grown(20).Holds(new(filler.X, filler.Y)));

        FollowTo("TAKE THE PAYMENT");
        Player.Wait(1);
        var exit = The.Player.player.Get<SimulationPlayerController>()!.counter!.ExitButton;
        Assert.True(exit.IsVisible);
        Assert.False(Lessons.Guidance.Presentation.helper.OnScreen.Meets(exit.OnScreen));
    }
}
