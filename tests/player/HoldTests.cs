using Xunit;

namespace Tollaven.Tests;

public sealed class HoldTests : StationTest
{
    static SimulationPlayer Owner => The.Player.playerScript;
    static (bool Walks, bool Aims, bool SeesButtons, bool DayRuns) Freedom =>
        (!The.Player.controller.IsHeldStill, The.Player.rayController.On, The.Hud.settings.Opacity > 0, !The.Day.stopTimer);

    [Fact]
    public void PlayerIsFreeOnceTheLastHoldHasEnded()
    {
        var lesson = Hold.All(Owner.Hold(), The.Day.HoldTimer());
        var story = Hold.All(Owner.Hold(), The.Day.HoldTimer());
        lesson.Dispose();
        lesson.Dispose();
        Player.Step();
        Assert.Equal((false, false, false, false), Freedom);

        story.Dispose();
        Player.Step();
        Assert.Equal((true, true, true, true), Freedom);
    }

    [Fact]
    public void StateThatEndsBehindTheTabletDoesNotComeBackWhenItCloses()
    {
        var placing = Hold.All(Owner.Occupy(SimulationPlayer.States.InObjectPlacement), The.Day.HoldTimer());
        Player.Tap("Tab");
        Player.Wait(0.6);
        placing.Dispose();
        Assert.Equal((SimulationPlayer.States.InOrderComputer, true), (Owner.state, The.Day.stopTimer));

        Player.Tap("Tab");
        Player.Wait(0.6);
        Assert.Equal((SimulationPlayer.States.None, false), (Owner.state, The.Day.stopTimer));
    }
}
