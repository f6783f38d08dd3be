using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class FrameBudgetTests : StationTest
{
    const int Low = 0, Medium = 1, High = 2;

    static AdaptiveFrameBudget Budget => The.FrameBudget;
    App App => Player.App;

    /// <summary>Plays on a machine whose graphics chip needs this many milliseconds per frame.</summary>
    void Play(double seconds, float gpu = 5)
    {
        for (var end = App.Real.Now + seconds; App.Real.Now < end;)
        {
            App.Step(0.1);
            for (var i = 0; i < 3; i++)
                Budget.Note(gpu, cpuTime: 4, frameTime: MathF.Max(gpu, 1000f / App.FrameRate));
        }
    }

    [Theory]
    [InlineData("llvmpipe (LLVM 15.0.6, 256 bits)", 32000, 16, DeviceTier.Low)]
    [InlineData("Mesa Intel(R) UHD Graphics 620 (KBL GT2)", 8000, 8, DeviceTier.Medium)]
    [InlineData("Intel(R) HD Graphics 4000", 4096, 8, DeviceTier.Low)]
    [InlineData("AMD Radeon(TM) Graphics", 16000, 12, DeviceTier.Medium)]
    [InlineData("Radeon (TM) RX 480 Graphics", 8000, 8, DeviceTier.High)]
    [InlineData("NVIDIA GeForce GTX 1060/PCIe/SSE2", 16000, 12, DeviceTier.High)]
    [InlineData("NVIDIA GeForce GTX 1060/PCIe/SSE2", 16000, 4, DeviceTier.Medium)]
    [InlineData("NVIDIA GeForce GTX 1060/PCIe/SSE2", 3072, 12, DeviceTier.Low)]
    public void FirstQualitySuitsTheMachine(string chip, int memory, int processors, DeviceTier tier) => Assert.Equal(tier,
        DeviceTiers.Classify(new() { Chip = chip, MemoryMB = memory, Processors = processors, OpenGL = 46, LargestPicture = 16384 }));

    [Fact]
    public void SixtyFramesAreGivenUpWhenSlowAndTriedAgainLater()
    {
        DeviceQualityTier.ApplyAndSave(Medium);
        Play(10);
        Assert.Equal(30, App.FrameRate); // still settling
        Play(65);
        Play(1.5, gpu: 25); // a bad moment
        Play(6);
        Assert.Equal(60, App.FrameRate);
        Play(10, gpu: 25);
        Play(110);
        Assert.Equal(30, App.FrameRate);
        Play(15);
        Assert.Equal(60, App.FrameRate);
    }

    [Fact]
    public void SixtyFramesAreNotTriedAgainAfterTwoFailedRuns()
    {
        foreach (var tried in (int[])[60, 60, 30])
        {
            DeviceQualityTier.ApplyAndSave(Medium);
            Play(12);
            Assert.Equal(tried, App.FrameRate);
            Play(7, gpu: 25);
            Play(6);
            Assert.Equal(30, App.FrameRate);
            Player.Restart();
        }
    }

    [Fact]
    public void HeatLowersTheFrameRateThenTheQualityButNotTheSetting()
    {
        (Quality, int, int) State() => (App.Look.Quality, App.FrameRate, DeviceQualityTier.ChosenLevel);
        DeviceQualityTier.ApplyAndSave(High);
        DeviceThermal.Use(new FixedHeat(ThermalLevel.Hot));
        Play(29);
        Assert.Equal((Quality.High, 30, High), State());
        Play(2);
        Assert.Equal((Quality.Low, 30, High), State());
        App.Store.Delete("GraphicQuality"); // as if the game had chosen High by itself
        Player.Tap("P");
        Player.ClickOn("HIGH");
        Player.Tap("P");
        Assert.Equal((Quality.Low, 30, High), State());
        Assert.Equal(High, App.Store.Get("GraphicQuality", Low));
        DeviceThermal.Use(new FixedHeat());
        Play(119);
        Assert.Equal((Quality.Low, 30, High), State());
        Play(2);
        Assert.Equal((Quality.High, 60, High), State());

        DeviceThermal.Use(new FixedHeat(ThermalLevel.Critical));
        Play(0.2);
        Assert.Equal("Low for heat, back to High after 240 s below hot, 2x this session", Budget.HeatQualityState);
    }

    [Fact]
    public void ResolutionRisesInALargeWindowWhileFramesAreFast()
    {
        App.Resize(new(3840, 2160));
        DeviceQualityTier.ApplyAndSave(Low);
        Play(40);
        Assert.Equal(0.65, App.Look.Scale, 3);
        Play(20, gpu: 20);
        Assert.Equal(0.65, App.Look.Scale, 3);
        Play(30, gpu: 28);
        Assert.Equal((0.5f, 30), (App.Look.Scale, App.FrameRate));
    }
}
