using System.Text;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class SaveQueueTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("tollaven").FullName;
    readonly ManualResetEventSlim diskIsReady = new();

    public SaveQueueTests()
    {
        SaveQueue.IsInBackground = true;
        Add("slow", "", () => diskIsReady.Wait());
    }

    public void Dispose()
    {
        SaveQueue.Finish();
        SaveQueue.IsInBackground = false;
        Directory.Delete(folder, recursive: true);
        diskIsReady.Dispose();
    }

    void Add(string file, string text, Action written) =>
        SaveQueue.Add(Path.Combine(folder, file), Encoding.UTF8.GetBytes(text), _ => written());

    /// <summary>The disk only becomes ready while the game waits for it.</summary>
    Timer WakeDiskSoon() => new(_ => diskIsReady.Set(), null, 100, Timeout.Infinite);

    [Fact]
    public void EachFileIsWrittenOnceWithItsLatestContents()
    {
        var written = new List<string>();
        foreach (var (file, text) in new[] { ("traffic", "1"), ("store", "1"), ("traffic", "2"), ("store", "2") })
            Add(file, text, () => written.Add($"{file} {File.ReadAllText(Path.Combine(folder, file))}"));
        diskIsReady.Set();
        SaveQueue.Finish();
        Assert.Equal(["traffic 2", "store 2"], written);
    }

    [Fact]
    public void SaveThatFailsWhileThePlayerLeavesIsRepeated()
    {
        var blocker = Directory.CreateDirectory(Path.Combine(folder, "store.json.tmp"));
        using (var app = App.WithoutWindow(folder))
        {
            app.Store.Set("Money", 40);
            app.Store.SaveInBackground();
            Add("traffic", "", blocker.Delete);
            using var _ = WakeDiskSoon();
            Assert.True(app.Store.Save());
        }
        Assert.Equal(40, new Store(folder).Get("Money", 0));
    }

    [Fact]
    public void GameWaitsForTheDiskBeforeItEnds()
    {
        using var _ = WakeDiskSoon();
        using (var app = App.WithoutWindow(folder))
        {
            app.Store.Set("Money", 40);
            app.Store.SaveInBackground();
        }
        Assert.Equal(40, new Store(folder).Get("Money", 0));
    }
}
