using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class WindowOrderTests : StationTest
{
    StationWindow Make(string view) => Station.Add(new StationWindow(view, "", new(800, 600)));

    /// <summary>Checks that Escape closes these windows in this order, and each time the one that a click would hit.</summary>
    void AssertClosedInOrder(params Canvas[] windows)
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
    public void WindowOpenedLastIsOnTop()
    {
        var (older, younger) = (Make("older"), Make("younger"));
        var tablet = The.Orders.orderComputerUI;
        younger.Open();
        older.Open();
        tablet.OpenUI();
        AssertClosedInOrder((Canvas)OnboardingModalScope.Top!.Node, older, younger);
        Assert.Equal(CanvasLevels.Windows, older.Level);
    }

    [Fact]
    public void CoverStaysAboveWindowsThatOpenLater()
    {
        var (cover, window) = (Make("cover"), Make("window"));
        cover.Level = CanvasLevels.Covers;
        cover.Open();
        window.Open();
        AssertClosedInOrder(cover, window);
    }
}
