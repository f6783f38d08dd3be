using System.IO.Compression;
using Xunit;

namespace Tollaven.Tests;

/// <summary>
/// Unpacks and starts a package from ./release as a player would. The environment variable TOLLAVEN_PACKAGE names the file, and is set by
/// .ci/run.
/// </summary>
public sealed class PackageTests
{
    [Fact]
    public void ThePackageStartsFromAnyFolderWithoutADebugPanelAndCloses()
    {
        var package = Environment.GetEnvironmentVariable("TOLLAVEN_PACKAGE");
        Assert.SkipWhen(package == null, "No package was named.");
        using var desktop = new Desktop();
        var games = Path.Combine(desktop.Home, "My games");
        ZipFile.ExtractToDirectory(package, games);
        var folder = Assert.Single(Directory.GetDirectories(games));
        Assert.Contains(typeof(Game).Assembly.GetName().Version!.ToString(3), Path.GetFileName(folder));
        Assert.InRange(Directory.GetFileSystemEntries(folder).Length, 1, 12);
        Assert.Contains("store = off", File.ReadAllLines(Path.Combine(folder, "game/shipping.ini")));
        Assert.Contains("SIL OPEN FONT LICENSE", File.ReadAllText(Path.Combine(folder, "licences/font-rubik.txt")));
        Assert.Contains("Apache License", File.ReadAllText(Path.Combine(folder, "licences/Topten.RichTextKit.txt")));
        var tablet = RealWindowTests.PrepareGame(desktop.Data).Tablet;

        var game = desktop.Start(Path.Combine(folder, "Tollaven"), "");
        Assert.True(desktop.PressUntilItShows("Tab", tablet));
        desktop.Do("key F1");
        Assert.False(Desktop.Within(3, () => !desktop.Shows(tablet)));

        desktop.Close(game);
        Assert.False(File.Exists(Path.Combine(desktop.Data, "errors.log")));
    }
}
