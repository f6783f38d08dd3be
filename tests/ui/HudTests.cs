using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class HudTests : StationTest
{
    StationWindow Open(string view)
    {
        var window = Station.Add(new StationWindow(view, "TEST", new(800, 600)));
        window.Open();
        Player.Step();
        return window;
    }

    [Fact]
    public void EscapeClosesOneWindowAtATimeAndThenCapturesTheMouse()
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
    public void KeysPressVisibleButtonsButNoneBehindAWindow()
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
        var hidden = The.Hud.clickableUIList.CloseClickableUIs();
        Player.Step();
        Player.Tap("K");
        Assert.Equal(1, presses);

        hidden.Dispose();
        Player.Step();
        Player.Tap("K");
        Assert.Equal(2, presses);
    }

    [Fact]
    public void ButtonSpringsBackWithoutAClickWhenTheMouseLeavesIt()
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
    [InlineData("P")]
    [InlineData("O")]
    [InlineData("T")]
    public void ToastDoesNotCoverTheTitleOfAWindow(string key)
    {
        Player.Wait(0.5);
        The.Toasts.OpenNotification("Wrong fuel type.", 3);
        Player.Wait(0.5);
        Player.Tap(key);
        Player.Wait(0.8);
        var title = OnboardingModalScope.Top!.Node.Below().OfType<Element>().First(part => part is TitlePlate or TaskHeader);
        Assert.False(title.OnScreen.Overlaps(The.Toasts.CardOnScreen));
    }

    [Theory]
    [InlineData("en")]
    [InlineData("ar")]
    public void UnchangedHudAllocatesNoMemory(string language)
    {
        // Measured over whole seconds, because some values are only checked once per second. The lowest of three results counts, because
        // some objects are only made once.
        long Garbage(bool withHud)
        {
            The.Hud.Node.Active = withHud;
            return Enumerable.Range(0, 3).Min(_ =>
            {
                var before = GC.GetAllocatedBytesForCurrentThread();
                for (var i = 0; i < 120; i++)
                    Player.Step();
                return GC.GetAllocatedBytesForCurrentThread() - before;
            });
        }
        Loc.Set(language);
        Player.Wait(4);
        Player.App.Game.Paused = true;
        var ofHud = long.MaxValue;
        // Until the runtime has optimised a method, numbers are boxed. The optimiser needs some real time, so we wait and try again.
        for (var tries = 0; tries < 6 && ofHud > 0; tries++)
        {
            Thread.Sleep(tries * 500);
            ofHud = Garbage(withHud: true) - Garbage(withHud: false);
        }
        Assert.InRange(ofHud, long.MinValue, 0);
    }

    [Fact]
    public void WalletsShowTheBalances()
    {
        The.Cash.IncreaseCurrencyAndSave(1960, showUI: false);
        Player.Step();
        Assert.Equal("2.0K", The.Hud.cash.Amount.Text);
    }

    [Fact]
    public void AClickAnywhereOnAWalletPressesItsPlus()
    {
        List<string> opened = [];
        The.Hud.cash.Shop = () => opened.Add("cash");
        The.Hud.energy.Shop = () => opened.Add("energy");
        Player.Tap("Escape"); // frees the mouse
        Player.Step();
        foreach (var wallet in (Wallet[])[The.Hud.cash, The.Hud.energy])
        {
            Player.Click(wallet.Icon.OnScreen.Centre);
            Player.Click(wallet.Amount.OnScreen.Centre);
        }
        Assert.Equal(["cash", "cash", "energy", "energy"], opened);
    }
}
