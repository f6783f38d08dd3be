using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class HudTests : StationTest
{
    StationWindow Open(string view)
    {
        var window = Player.Station!.Add(new StationWindow(view, "TEST", new(800, 600)));
        window.Open();
        Player.Step();
        return window;
    }

    [Fact]
    public void EscapeClosesOneWindowAtATimeAndLeavesTheMouseToThePlayer()
    {
        var (below, above) = (Open("below"), Open("above"));
        Assert.False(Player.App.Input.CapturesMouse);
        Player.Tap("Escape");
        Assert.Equal((true, false), (below.IsOpen, above.IsOpen));
        Player.Tap("Escape");
        Assert.False(below.IsOpen);
        Assert.True(Player.App.Input.CapturesMouse);
    }

    [Fact]
    public void KeysPressTheButtonsInSightButNoneBehindAWindow()
    {
        var presses = 0;
        var button = The.Hud.shop.Parent!.Add(new Launcher("TEST", "Basket", "K", new(0), Colour.White));
        button.Opens(() => presses++);
        Player.Step();
        Player.Tap("K");
        Assert.Equal(1, presses);

        var window = Open("window");
        Player.Tap("K");
        window.Close();
        The.Hud.clickableUIList.CloseClickableUIs();
        Player.Step();
        Player.Tap("K");
        Assert.Equal(1, presses);

        The.Hud.clickableUIList.OpenClickableUIs();
        Player.Step();
        Player.Tap("K");
        Assert.Equal(2, presses);
    }

    [Fact]
    public void ButtonSpringsBackWhenTheMouseLeavesItAndIsNotClicked()
    {
        var window = Open("window");
        Player.Wait(0.5);
        void Mouse(DeviceEventKind kind, Element over)
        {
            Player.App.Input.Send(new(kind) { Place = over.OnScreen.Centre, Button = 1 });
            Player.Wait(0.3);
        }
        Mouse(DeviceEventKind.PointerPressed, window.CloseButton);
        Assert.Equal(0.96f, window.CloseButton.Scale.X, 3);
        Mouse(DeviceEventKind.PointerMoved, window.Frame);
        Assert.Equal(1, window.CloseButton.Scale.X, 3);
        Mouse(DeviceEventKind.PointerReleased, window.Frame);
        Assert.True(window.IsOpen);
    }

    [Fact]
    public void SecondToastReplacesTheFirstAndStaysItsFullTime()
    {
        The.Toasts.OpenNotification("Too far from pump.", 2, NotificationManager.NotificationKind.Info);
        Player.Wait(1.5);
        The.Toasts.OpenNotification("Wrong fuel type.", 2, NotificationManager.NotificationKind.Error);
        Player.Wait(1.5);
        Assert.Equal("Wrong fuel type.", The.Toasts.Shown);
        Player.Wait(1);
        Assert.Equal("", The.Toasts.Shown);
    }

    [Theory]
    [InlineData("en")]
    [InlineData("ar")]
    public void SteadyHudLeavesNoGarbage(string language)
    {
        long Garbage()
        {
            for (var i = 0; i < 60; i++)
                Player.Step();
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 100; i++)
                Player.Step();
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Loc.Set(language);
        Player.Wait(4);
        Player.App.Game.Paused = true;
        var withHud = Garbage();
        The.Hud.Node.Active = false;
        Assert.InRange(withHud, 0, Garbage());
    }

    [Fact]
    public void BalancesStandInTheWallets()
    {
        The.Cash.IncreaseMoneyAndWrite(1960, default, false, false, "gameplay");
        Player.Step();
        Assert.Equal("2.0K", The.Hud.cash.Amount.Text);
    }
}

public sealed class HudSizeTests
{
    /// <summary>Everything at once, with the longest words: nothing covers anything else or hangs over the edge.</summary>
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(960, 540)]
    [InlineData(3440, 1440)]
    [InlineData(800, 1000)]
    public void HudFindsRoomInEveryWindow(int width, int height)
    {
        using var player = new Visitor(new() { Size = new(width, height) }).WaitForStation();
        var hud = The.Hud;
        hud.day.Show(365, 23, 59, "Night");
        hud.fuel.Show(10000, 10000);
        hud.level.Show(100, 9999, 9999);
        hud.chips.Active = true;
        Element[] opened = [hud.cash, hud.energy, hud.chips, hud.settings, hud.vip, hud.offer, hud.harbour, hud.shop];
        hud.cash.Shop = hud.energy.Shop = hud.chips.Shop = () => { };
        hud.settings.Opens(() => { });
        foreach (var launcher in (Launcher[])[hud.vip, hud.offer, hud.harbour, hud.shop])
            launcher.Opens(() => { });
        player.Step();
        player.Step();

        Element[] blocks = [hud.day, hud.fuel, hud.level, hud.taskPlace, hud.topPlace, .. opened];
        foreach (var block in blocks)
        {
            var place = block.OnScreen;
            Assert.True(place is { X: >= 0, Y: >= 0 } && place.Right <= width && place.Bottom <= height, $"{block.Name} at {place}");
            foreach (var other in blocks)
                Assert.False(other != block && place.Grown(-0.5f).Meets(other.OnScreen), $"{block.Name} meets {other.Name}");
        }
        Assert.Empty(player.App.Log.Errors);
    }
}
