using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>What a busy station may cost. Only what can be counted: times differ from machine to machine.</summary>
public sealed class BudgetTests
{
    [Fact]
    public void OnlyFramesInWhichSomethingBeginsAskForMemory()
    {
        using var visitor = new Visitor(new()).WaitForStation();
        visitor.LetItGetBusy();
        AssertFewFramesAsk(visitor, () =>
        {
            for (var turn = 0; turn < 4; turn++)
            {
                visitor.Look(turn % 2 * 180 + 90, 0);
                visitor.Hold("W", 2.2);
            }
        });
    }

    static void AssertFewFramesAsk(Visitor visitor, Action play)
    {
        // A new car, a new errand or a save takes some. Whatever does so three times a second is too much.
        const int Most = 30;
        var asking = int.MaxValue;
        visitor.Stepped = () => asking += visitor.App.Times.Bytes > 0 ? 1 : 0;
        // Until the runtime has optimised a method, which it does by the wall clock, it boxes numbers of its own accord.
        for (var tries = 0; tries < 6 && asking >= Most; tries++)
        {
            Thread.Sleep(tries * 500);
            asking = 0;
            play();
        }
        Assert.InRange(asking, 0, Most - 1);
    }

    [Theory]
    [InlineData("Tab")]
    [InlineData("P")]
    [InlineData("T")]
    [InlineData("")]
    public void AtTheRegisterOrInAWindowMostFramesAskForNoMemory(string windowKey)
    {
        using var visitor = new Visitor(new()).WaitForStation();
        visitor.LetItGetBusy();
        visitor.Click(new(640, 100)); // so that the mouse has a place to point at
        if (windowKey == "")
            The.Station.servicePoint.Enter();
        else
            visitor.Tap(windowKey);
        visitor.Wait(2);
        Assert.False(visitor.App.Input.CapturesMouse);

        AssertFewFramesAsk(visitor, () => visitor.Wait(10));
    }

    [Theory]
    [InlineData(12)]
    [InlineData(21)]
    public void NoViewHoldsMoreThanALowMachineCanDraw(float hour)
    {
        using var visitor = new Visitor(new() { Window = true, Start = Start.Grown });
        visitor.WaitForStation().LetItGetBusy();
        visitor.App.Look.Quality = Quality.Low;
        ProgressionArea.SetHour(hour);
        foreach (var (x, z, yaw) in ((float, float, float)[])
            [(-9, -15.5f, 72), (-24, -47, 40), (14, -40, 330), (-38, -10, 100), (70, -48, 300), (27, 56, 200), (12, 24, 180)])
        {
            visitor.Player.playerScript.PlaceAt(new(x, 0.2f, z), yaw);
            visitor.Wait(0.1);
            visitor.Picture();
            var view = visitor.App.Renderer!.Report;
            Assert.InRange(view.Triangles, 10_000, 80_000);
            Assert.InRange(view.Draws, 20, 450);
        }
        Assert.Empty(visitor.App.Log.Errors);
    }
}
