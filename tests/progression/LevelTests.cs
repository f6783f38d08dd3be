using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class LevelTests : StationTest
{
    [Fact]
    public void FlyingStarsAndALevelsRewardSurviveAPowerCut()
    {
        The.Stars.IncreaseExp(6);
        Player.Step();
        Assert.Equal(0, The.Stars.exp);
        Player.Wait(1.1); // long enough to be saved, which happens once a second
        Player.LosePower();
        Assert.Equal((6, 2), (The.Stars.exp, The.Stars.level));

        Assert.True(Player.Until(() => Window == "level_up_reward", 2));
        Player.LosePower();
        Assert.True(Player.Until(() => Window == "level_up_reward", 2));
        var money = The.Cash.currencyAmount;
        Player.Tap("Escape");
        Player.LosePower().Wait(2);
        Assert.Equal(("", money + 20), (Window, The.Cash.currencyAmount));
    }

    [Fact]
    public void StarsLandAtOnceWhenTheHudIsHidden()
    {
        The.Stars.IncreaseExp(3);
        Player.Wait(0.6);
        The.Hud.Node.Active = false;
        Assert.Equal(3, The.Stars.exp);
        The.Hud.Node.Active = true;
        Player.Wait(2);
        Assert.Equal(3, The.Stars.exp);
    }

    [Fact]
    public void TwoLevelsAtOnceAreShownAndPaidOneAfterTheOther()
    {
        var money = The.Cash.currencyAmount;
        Player.Press("E"); // for example to fill a shelf, which takes a while
        Player.Step();
        The.Stars.IncreaseExp(16, showUI: false);
        Player.Wait(1);
        Assert.Equal("", Window);
        Player.Release("E");
        Player.Wait(1);
        Assert.Superset(new HashSet<string> { "UNLOCKED AT LEVEL 2", "Water", "Gas Pump", "+$20.00" }, Player.Texts().ToHashSet());
        Player.Tap("Return");
        Player.Wait(1);
        Assert.Contains("UNLOCKED AT LEVEL 3", Player.Texts());
        Assert.DoesNotContain("Water", Player.Texts());
        Player.Tap("Return");
        Assert.Equal(("", money + 20 + 25), (Window, The.Cash.currencyAmount));
    }

    [Fact]
    public void StarsEarnedWhileTheLastGainFadesOutAreShownToo()
    {
        The.Stars.IncreaseExp(1);
        Player.Wait(0.55);
        The.Stars.IncreaseExp(2);
        Player.Wait(0.3);
        Assert.Contains("+2", Player.Texts());
        Assert.True(Player.Until(() => The.Stars.exp == 3, 3));
    }

    [Fact]
    public void LevelsContinueAfterTheTable()
    {
        StarLevel[] expected = [new(510, 650), new(510, 650), new(570, 750), new(570, 750), new(630, 850)];
        Assert.Equal(expected, Enumerable.Range(25, 5).Select(StarLevels.To));
        Assert.Equal(new(short.MaxValue, short.MaxValue), StarLevels.To(int.MaxValue));
    }
}
