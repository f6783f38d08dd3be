/*
 * Checks when nested preference batches write to disk: when the outermost one closes, or later if
 * both scopes defer.
 */
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class PreferenceBatchTests : StationTest
{
    /// <summary>
    /// Opens a new Store each time, so it reads the saved value and not the game's copy in memory.
    /// </summary>
    int OnDisk => new Store(Player.Data).Get("Test", 0);

    [Theory]
    [InlineData(false, false, true)]
    [InlineData(true, false, true)]
    [InlineData(false, true, true)]
    [InlineData(true, true, false)]
    public void OutermostScopeSavesAndDefersOnlyIfAllScopesDo(bool outerDefers, bool innerDefers, bool atOnce)
    {
        StationPreferenceFlusher.SaveNow();
        using (StationPreferenceBatch.Open(outerDefers))
        {
            using (StationPreferenceBatch.Open(innerDefers))
            {
                Game.Store.Set("Test", 1);
                StationPreferenceBatch.Save();
            }
            Assert.Equal(0, OnDisk);
        }
        Assert.Equal(atOnce ? 1 : 0, OnDisk);

        // A second request doesn't postpone the save.
        Player.Wait(0.8);
        // The first request is 1.1 seconds old at the check below, this one only 0.3.
        StationPreferenceBatch.SaveSoon();
        Player.Wait(0.3);
        Assert.Equal(1, OnDisk);
    }
}
