using System.Diagnostics;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class StoreTests : IDisposable
{
    const string Good = """{"Ints":{"Day":101},"Floats":{},"Texts":{}}""";
    const string Odd = """{"Ints":{"isMusicOpen":true,"Day":101},"Floats":{"Money":[]},"Texts":{"Orders":7}}""";
    const string Broken = """{"Ints":{"Da""";

    readonly string folder = Directory.CreateTempSubdirectory("tollaven").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    string Text(string file) => File.ReadAllText(Path.Combine(folder, file));

    [Fact]
    public void BrokenFileIsReadFromItsBackupAndNeverBecomesTheBackup()
    {
        var path = Path.Combine(folder, "new", "list.json");
        Assert.False(AtomicSaveFile.TryReadAllText(path, null, out _));
        Assert.True(AtomicSaveFile.TryWriteAllText(path, "first"));
        Assert.Equal([path], Directory.GetFiles(Path.GetDirectoryName(path)!));
        Assert.True(AtomicSaveFile.TryWriteAllText(path, "second"));
        Assert.True(AtomicSaveFile.TryReadAllText(path, text => text != "second", out var read));
        Assert.Equal("first", read);

        Assert.True(AtomicSaveFile.TryWriteAllText(path, "third"));
        Assert.Equal(("third", "first"), (Text(path), Text(path + ".bak")));
        Assert.True(AtomicSaveFile.TryWriteAllText(path, "fourth"));
        Assert.Equal(("fourth", "third"), (Text(path), Text(path + ".bak")));
    }

    [Fact]
    public void SavedValuesComeBackExactlyAndUnsavedOnesDoNot()
    {
        float[] numbers = [0.1f + 0.2f, 16_777_217f, 1e-30f, float.NaN];
        var store = new Store(folder);
        for (var i = 0; i < numbers.Length; i++)
            store.Set($"number {i}", numbers[i]);
        store.Set("Day", "Monday");
        store.Set("Day", 3);
        Assert.True(store.Save());
        store.Set("Day", 4);

        store = new Store(folder);
        Assert.Equal(numbers, numbers.Select((_, i) => store.Get($"number {i}", 0f)));
        Assert.Equal((3, ""), (store.Get("Day", 0), store.Get("Day", "")));
    }

    [Fact]
    public void SaveCanBeRepeatedAfterItFailed()
    {
        var store = new Store(folder);
        var blocker = Directory.CreateDirectory(Path.Combine(folder, "store.json.tmp"));
        store.Set("Money", 40);
        Assert.False(store.Save());
        blocker.Delete();
        Assert.True(store.Save());
        Assert.Equal(40, new Store(folder).Get("Money", 0));
    }

    [Fact]
    public void SaveSurvivesAPowerCutRightAfterIt()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux() && Environment.IsPrivilegedProcess, "This test has to mount a disk, as root on Linux.");
        bool Run(string commands)
        {
            using var shell = Process.Start(new ProcessStartInfo("sh", ["-ec", commands]) { WorkingDirectory = folder })!;
            shell.WaitForExit();
            return shell.ExitCode == 0;
        }
        Assert.SkipUnless(Run("truncate -s 16M disk; mkfs.ext4 -q disk; mkdir now after; mount -o loop disk now"), "Can't mount disks.");
        try
        {
            var store = new Store(Path.Combine(folder, "now"));
            for (var money = 40; money < 43; money++)
            {
                store.Set("Money", money);
                store.Save();
                Assert.True(Run("cp disk copy; mount -o loop copy after"));
                Assert.Equal(money, new Store(Path.Combine(folder, "after")).Get("Money", 0));
                Assert.True(Run("umount after"));
            }
        }
        finally
        {
            Run("umount -q after || true; umount now");
        }
    }

    [Fact]
    public void UnreadableStoreIsKeptInAnotherFile()
    {
        File.WriteAllText(Path.Combine(folder, "store.json"), "{\"Ints\":{\"Mon");
        var store = new Store(folder);
        store.Set("Money", 40);
        store.Save();
        Assert.Contains(Directory.GetFiles(folder), file => Text(file) == "{\"Ints\":{\"Mon");
    }

    [Theory]
    [InlineData(Odd, Odd, 101)]
    [InlineData(Good, Broken, 101)]
    [InlineData(Broken, Good, 101)]
    [InlineData(Broken, "[]", 1)]
    [InlineData(null, Broken, 1)]
    public void OnlyUnreadableValuesAreLostAndTheDamagedFileIsKept(string? file, string backup, int day)
    {
        if (file != null)
            File.WriteAllText(Path.Combine(folder, "store.json"), file);
        File.WriteAllText(Path.Combine(folder, "store.json.bak"), backup);
        var store = new Store(folder);
        Assert.Equal((day, day == 1), (store.Get("Day", 1), File.Exists(store.LostGame)));
        for (var i = 0; i < 3; i++)
        {
            store.Set("Money", i);
            Assert.True(store.Save());
        }
        Assert.Equal(new[] { file, backup }.Where(text => text is not (null or Good)), Directory.GetFiles(folder, "*.damaged-*")
            .OrderBy(name => name.Length).Select(Text));
    }

    [Fact]
    public void SaveThatIsLockedIsNotReplacedByANewGame()
    {
        File.WriteAllText(Path.Combine(folder, "store.json"), Good);
        using (File.Open(Path.Combine(folder, "store.json"), FileMode.Open, FileAccess.Read, FileShare.None))
            Assert.ThrowsAny<IOException>(() => App.WithoutWindow(folder));
        using var app = App.WithoutWindow(folder);
        Assert.Equal(101, app.Store.Get("Day", 1));
    }

    [Theory]
    [InlineData("loses focus", 1)]
    [InlineData("is minimised", 1)]
    [InlineData("is closed", 1)]
    [InlineData("stays", 0)]
    public void UnsavedValuesAreSavedWhenTheWindow(string what, int saved)
    {
        using var app = App.WithoutWindow(folder);
        app.Store.Set("Seen", 1);
        app.SetFocus(focus: what != "loses focus", paused: what == "is minimised");
        if (what == "is closed")
            app.Quit();
        app.Step(0.1);
        Assert.Equal(saved, new Store(folder).Get("Seen", 0));
    }
}
