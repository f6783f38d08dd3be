using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class RatingTests() : StationTest(Start.Open, "review_page = " + Page)
{
    const string Page = "https://games.example/review", Question = "rate_us";

    /// <summary>Waits for the question. The station's clock is paused, so that the day doesn't end in the meantime.</summary>
    bool IsAskedWithin(double seconds)
    {
        StationSimulationTime.Clock.Paused = true;
        return Player.Until(() => Window == Question, seconds);
    }

    [Fact]
    public void TheQuestionComesAfterFiveMinutesAndThenEveryTenUntilThePlayerAgrees()
    {
        Assert.False(IsAskedWithin(290));
        using (The.Player.playerScript.Occupy(SimulationPlayer.States.InServicePoint))
            Assert.False(IsAskedWithin(30));
        Assert.False(IsAskedWithin(4.8));
        Assert.True(IsAskedWithin(0.4));
        Player.Wait(1);
        AssertReadsWell();
        Player.Tap("Backspace");
        Assert.Null(Player.App.LastPage);

        Assert.False(IsAskedWithin(565));
        Assert.True(IsAskedWithin(15));
        Player.Tap("Return");
        Assert.Equal(("", Page), (Window, Player.App.LastPage));
        Player.Quit();
        Player.ComeBack();
        Assert.False(IsAskedWithin(320));
    }

    [Fact]
    public void WithoutSettingsThePlayerIsAskedNothing()
    {
        Player.UseSettings();
        Player.LosePower();
        Assert.False(IsAskedWithin(320));
        Assert.Equal(("", false), (Window, Game.Store.Has(NoticationManager.PermissionAskedKey)));
    }
}
