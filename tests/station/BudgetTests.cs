using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>
/// Limits the memory and drawing that a busy station needs. Only things that can be counted are checked, because times differ between
/// machines.
/// </summary>
public sealed class BudgetTests
{
    [Fact]
    public void MostFramesOfABusyStationAllocateNoMemory()
    {
        using var visitor = new Visitor(new()).WaitForStation();
        visitor.LetItGetBusy();
        AssertFewFramesAllocate(visitor, () =>
        {
            for (var turn = 0; turn < 4; turn++)
            {
                visitor.Look(turn % 2 * 180 + 90, 0);
                visitor.Hold("W", 2.2);
            }
        });
    }

    static void AssertFewFramesAllocate(Visitor visitor, Action play)
    {
        // New cars, new errands and saves need some memory. But something that allocates three times a second is a mistake.
        const int Most = 30;
        var allocating = int.MaxValue;
        visitor.Stepped = () => allocating += visitor.App.Times.Bytes > 0 ? 1 : 0;
        // The runtime only optimises a method after some real time. Until then, the method may allocate memory to box numbers.
        for (var tries = 0; tries < 6 && allocating >= Most; tries++)
        {
            Thread.Sleep(tries * 500);
            allocating = 0;
            play();
        }
        Assert.InRange(allocating, 0, Most - 1);
    }

    [Theory]
    [InlineData("Tab")]
    [InlineData("P")]
    [InlineData("T")]
    [InlineData("")]
    public void MostFramesAllocateNoMemoryAtTheRegisterOrInAWindow(string windowKey)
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

        AssertFewFramesAllocate(visitor, () => visitor.Wait(10));
    }

    [Fact]
    public void ThingsInARoomAreOnlyDrawnIfTheCameraCanSeeIntoIt()
    {
        using var visitor = new Visitor(new() { Window = true }).WaitForStation();
        int DrawsFrom(float z, float yaw)
        {
            visitor.Player.playerScript.PlaceAt(new(-1.5f, 0.2f, z), yaw);
            visitor.Picture();
            return visitor.App.Renderer!.Report.Draws;
        }

        var (behind, before) = (DrawsFrom(12, 180), DrawsFrom(-18, 0));
        visitor.Player.player.Scene.Add(Props.Make("money_case").At(new(-1.5f, 0.5f, -3)));
        visitor.Player.player.Scene.Add(Townspeople.Make(0, 1).At(new(-2.5f, 0.42f, -3)));
        Assert.Equal(behind, DrawsFrom(12, 180));
        Assert.InRange(DrawsFrom(-18, 0), before + 2, 999);
    }

    [Theory]
    [InlineData(12)]
    [InlineData(21)]
    public void NoViewIsTooMuchForASlowMachine(float hour)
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
