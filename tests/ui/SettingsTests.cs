using Xunit;

namespace Tollaven.Tests;

public sealed class SettingsTests : StationTest
{
    [Fact]
    public void EveryChoiceWorksAtOnceAndIsThereAfterAKill()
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
    public void ItsKeyOpensAndClosesItAndMeanwhileNoOtherKeyCounts()
    {
        var hud = The.Hud;
        for (var i = 0; i < 2; i++)
        {
            var place = The.Player.player.WorldPosition;
            Player.Tap("P");
            Player.Hold("W", 0.5);
            Player.Tap("Tab");
            Assert.Equal(["settings"], OnboardingModalScope.OpenViews);
            Assert.Equal(0, Engine.Geometry.FlatDistance(place, The.Player.player.WorldPosition), 2);
            Assert.False(hud.shop.IsVisible);
            Player.Tap("P");
            Assert.Empty(OnboardingModalScope.OpenViews);
            Assert.True(hud.shop.IsVisible);
        }
    }

    void AssertChosen()
    {
        Assert.True(Player.App.Audio.Effects.Muted);
        Assert.DoesNotContain(SoundManager.Instance!.Node.Components.OfType<Engine.Speaker>(),
            speaker => speaker.IsPlaying && speaker.Bus == Player.App.Audio.Music);
        Assert.Equal(("High", true, "ja"), (Player.App.Look.Quality.Name, Player.App.FullScreen, Loc.Current));
    }

    [Fact]
    public void SlowMachineGetsASteadyThirtyFramesAndAnotherTry()
    {
        void Frames(int count, double length)
        {
            for (var i = 0; i < count; i++)
                Player.App.Step(length);
        }
        Frames(100, 1 / 40.0); // a bad moment
        Frames(200, 1 / 60.0);
        Assert.Equal(60, Player.App.FrameRate);
        Frames(300, 1 / 40.0);
        Assert.Equal(30, Player.App.FrameRate);
        Frames(130 * 30, 1 / 30.0);
        Assert.Equal(30, Player.App.FrameRate); // tried again by now, and in vain
        DeviceQualityTier.ApplyAndSave(1);
        Player.Step();
        Assert.Equal(60, Player.App.FrameRate);
    }

    [Theory]
    [InlineData("llvmpipe (LLVM 15.0.6, 256 bits)", 0)]
    [InlineData("Mesa Intel(R) UHD Graphics 620 (KBL GT2)", 1)]
    [InlineData("AMD Radeon(TM) Graphics", 1)]
    [InlineData("Radeon (TM) RX 480 Graphics", 2)]
    [InlineData("NVIDIA GeForce GTX 1060/PCIe/SSE2", 2)]
    public void FirstQualitySuitsTheChip(string name, int level) => Assert.Equal(level, DeviceQualityTier.Classify(name));
}
