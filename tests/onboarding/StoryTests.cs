using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class StoryTests : IDisposable
{
    Visitor player = new Visitor(new() { Start = Start.First }).WaitForStation();

    bool Hears(Bus bus) => player.App.Audio.Playing.Any(speaker => speaker.Bus == bus);

    public void Dispose()
    {
        var errors = player.Errors.ToList();
        player.Dispose();
        Assert.Empty(errors);
    }

    [Fact]
    public void TheGameWaitsUntilTheStoryIsReadToTheEnd()
    {
        player.Tap("Space");
        player.App.Store.Save();
        player.LosePower().Wait(0.1);
        var (stood, began) = (The.Player.Feet, StationSimulationTime.Clock.Now);
        for (var page = 0; page < 6; page++)
        {
            Assert.Equal(page, StoryController.Active!.currentStepIndex);
            Assert.Equal(page < 5, player.Until(() => Hears(player.App.Audio.Speech), 1));
            player.Hold("W", 1);
            player.Tap("Escape");
            player.Tap("Tab");
            Assert.Equal(["story"], OnboardingModalScope.OpenViews);
            Assert.Equal((false, began), (Hears(player.App.Audio.Music), StationSimulationTime.Clock.Now));
            Assert.Equal(0, Geometry.FlatDistance(stood, The.Player.Feet), 2);
            player.ClickOn("Next");
            player.Step();
        }
        player.Tap("Space");
        player.Wait(1);
        Assert.True(player.App.Look.ShowsWorld);
        Assert.True(player.Until(() => player.App.Audio.Playing.Any(heard => heard.Recording.Name == Sounds.murmurHelper.Clip), 5));
        Assert.Equal((false, true, true), (StoryController.IsPresenting, Hears(player.App.Audio.Music), player.App.Input.CapturesMouse));
        Assert.DoesNotContain(StoryBook.Files, player.App.Assets.IsInMemory);

        player.LosePower();
        Assert.False(StoryController.IsPresenting);
    }

    [Fact]
    public void SaveWarningsAreShownAboveTheStory()
    {
        Directory.CreateDirectory(Path.Combine(player.Data, "store.json.tmp")); // in the way of the next save
        player.App.Store.Set(SoundManager.MusicKey, false);
        player.App.Store.Save();
        player.Wait(1);
        var fromTheBottom = player.Texts().ToList();
        Assert.True(fromTheBottom.IndexOf(The.Toasts.Shown) > fromTheBottom.IndexOf("Next"));
    }

    [Fact]
    public void OlderSavedGamesSkipTheStory()
    {
        player.App.Store.Delete(StoryController.SaveKey);
        player.App.Store.Save();
        player.LosePower();
        Assert.False(StoryController.IsPresenting);
    }

    [Theory]
    [InlineData(1024, 768)]
    [InlineData(1280, 800)]
    [InlineData(2560, 1080)]
    public void DrawingAndPaperReachTheWindowsEdges(int width, int height)
    {
        player.Dispose();
        player = new Visitor(new() { Start = Start.First, Size = new(width, height) }).WaitForStation();
        player.Wait(0.1);
        var sheets = player.Station!.Below().OfType<StoryPicture>().Select(sheet => sheet.OnScreen).ToList();
        Assert.Equal(2, sheets.Count);
        Assert.All(sheets, sheet => Assert.True(sheet.X < 1 && sheet.Right > width - 1));
        Assert.True(sheets[0].Y < 1 && sheets[1].Bottom > height * 0.8f);
    }

    [Fact]
    public void EveryPageReadsWellInEveryLanguage()
    {
        List<string> misprints = [];
        foreach (var page in StoryPages.All)
        {
            player.Wait(1);
            Assert.Contains(player.Labels(), label => label.Text == page.Words.Body);
            foreach (var language in Loc.Codes)
            {
                Loc.Set(language);
                misprints.AddRange(player.Misprints());
            }
            player.Tap("Space");
        }
        Assert.True(misprints.Count == 0, string.Join('\n', misprints));
    }
}
