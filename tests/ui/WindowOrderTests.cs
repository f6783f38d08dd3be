using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class WindowOrderTests : StationTest
{
    StationWindow Make(string view) => Station.Add(new StationWindow(view, "", new(800, 600)));

    /// <summary>Escape takes away the window that a click would meet, one after the other.</summary>
    void ClosesInOrder(params Canvas[] windows)
    {
        foreach (var window in windows)
        {
            Player.Wait(0.6);
            Assert.True(Player.App.Interface.At(Player.App.Size / 2)[0].IsPartOf(window));
            Player.Tap("Escape");
            Player.Wait(0.6);
            Assert.False(window.Active);
        }
        Assert.Equal("", Window);
    }

    [Fact]
    public void TheLastOneOpenedLiesOnTopWhicheverWasBuiltFirst()
    {
        var (older, younger) = (Make("older"), Make("younger"));
        var tablet = The.Orders.orderComputerUI;
        younger.Open();
        older.Open();
        tablet.OpenUI();
        ClosesInOrder((Canvas)OnboardingModalScope.Top!.Node, older, younger);
        Assert.Equal(CanvasLevels.Windows, older.Level);
    }

    [Fact]
    public void ACoverStaysAboveWhatOpensBehindIt()
    {
        var (cover, window) = (Make("cover"), Make("window"));
        cover.Level = CanvasLevels.Covers;
        cover.Open();
        window.Open();
        ClosesInOrder(cover, window);
    }
}
