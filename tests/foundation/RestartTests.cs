/*
 * Checks what remains after a station ends: its object must be collectable, and its saved game
 * must be kept unless it is cleared.
 */
using System.Runtime.CompilerServices;
using Xunit;

namespace Tollaven.Tests;

public sealed class RestartTests : StationTest
{
    [Fact]
    public void NothingKeepsAClosedStationInMemory()
    {
        var first = PlayAndCutThePower();
        // Two more games, because a few references to a game remain until the next one overwrites them.
        PlayAndCutThePower();
        PlayAndCutThePower();
        GC.Collect();
        Assert.False(first.IsAlive);
    }

    /// <summary>
    /// Kept out of line so that its references to the app end with its own frame and can't keep the
    /// game alive in the caller's.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    WeakReference PlayAndCutThePower()
    {
        var game = new WeakReference(Player.App);
        Player.Wait(5);
        Player.LosePower();
        return game;
    }

    [Fact]
    public void RestartingKeepsTheSavedGameAndClearingDeletesIt()
    {
        void Do(string name)
        {
            Debug(name);
            Player.Step();
            Player.WaitForStation();
        }

        // Reads The.Cash on each call, as a restart may replace it.
        double Cash() => The.Cash.currencyAmount;
        var start = Cash();
        Do("Get_100_Dollar");
        Do("Restart_Game");
        Assert.Equal(start + 100, Cash());
        Assert.Single(Services.Reports.Lines, line => line.Contains("Perf:BootSeconds"));

        foreach (var ending in (string[])["", ".bak", ".tmp"])
            File.WriteAllText(Path.Combine(Player.Data, "boxes.json" + ending), "{}");
        string[] left = [];
        // The folder is listed inside the callback, because the new station may write files again
        // before the assertions run.
        Startup.Restart(() =>
        {
            JsonDataResetter.ResetJsonData();
            left = Directory.GetFiles(Player.Data);
        });
        Player.Step();
        Player.WaitForStation();
        Assert.DoesNotContain(left, file => file.Contains("boxes") || file.EndsWith(".bak"));
        Assert.Equal(start, Cash());
    }
}
