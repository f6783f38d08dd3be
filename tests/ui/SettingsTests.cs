using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class SettingsTests : StationTest
{
    [Fact]
    public void SettingsWorkAtOnceAndSurviveAPowerCut()
    {
        Player.Tap("P");
        Player.Tap("F11");
        foreach (var button in (string[])["Music switch", "Sound switch", "HIGH", "LANGUAGE", "日本語"])
            Player.ClickOn(button);
        Player.Step();
        AssertChosen();

        Player.LosePower();
        AssertChosen();
    }

    [Fact]
    public void SettingsKeyOpensAndClosesThemAndOtherKeysAreBlocked()
    {
        var hud = The.Hud;
        for (var i = 0; i < 2; i++)
        {
            var place = The.Player.Feet;
            Player.Tap("P");
            Player.Hold("W", 0.5);
            Player.Tap("Tab");
            Assert.Equal(["settings"], OnboardingModalScope.OpenViews);
            Assert.Equal(0, Engine.Geometry.FlatDistance(place, The.Player.Feet), 2);
            Assert.False(hud.shop.IsVisible);
            Player.Tap("P");
            Assert.Empty(OnboardingModalScope.OpenViews);
            Assert.True(hud.shop.IsVisible);
        }
    }

    [Fact]
    public void SettingsOpenAtACounterAndDuringPayment()
    {
        MarketArea.FillShelves();
        var register = The.Station.servicePoint;
        Player.WalkTo(Player.PlaceOf("register-stand"));
        Assert.True(Player.Until(() => register.line.FirstCustomer != null, 120));
        Player.Aim(Player.PlaceOf("register"));
        Player.Use();
        Player.Wait(1);
        void AssertOpens(string key)
        {
            Player.Tap(key);
            Player.Wait(0.3);
            Assert.Equal("settings", Window);
            Player.Tap("E"); // neither scans nor accepts
            Player.Tap(key);
            Player.Wait(0.3);
            Assert.Equal(("", SimulationPlayer.States.InServicePoint), (Window, The.Player.State));
        }
        AssertOpens("P");

        Assert.True(Player.Until(() =>
        {
            Player.Tap("E");
            return The.PaymentScreens.Open != null;
        }, 60));
        AssertOpens("P");
        AssertOpens("Escape"); // Escape has no other use at this point
        Assert.NotNull(The.PaymentScreens.Open);
    }

    [Fact]
    public void JoystickIsForTouchScreensAndQuitEndsTheGame()
    {
        Player.Tap("P");
        Assert.DoesNotContain("JOYSTICK", Player.Texts());
        Player.Tap("P");
        Player.App.Input.Tap(Player.ButtonAt("Settings"));
        Player.Wait(0.3);
        Assert.Contains("JOYSTICK", Player.Texts());
        Player.ClickOn("QUIT");
        Assert.True(Player.App.IsQuitting);
    }

    void AssertChosen()
    {
        Assert.True(Player.App.Audio.Effects.Muted);
        Assert.DoesNotContain(The.Sound.Node.Components.OfType<Engine.Speaker>(),
            speaker => speaker.IsPlaying && speaker.Bus == Player.App.Audio.Music);
        Assert.Equal(("High", true, "ja"), (Player.App.Look.Quality.Name, Player.App.FullScreen, Loc.Current));
    }
}
