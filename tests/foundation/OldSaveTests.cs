using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Opens a saved game of a week at the station, from a version without lessons, furniture, staff and businesses.</summary>
public sealed class OldSaveTests
{
    [Fact]
    public void OldGameKeepsEverythingAndSkipsTheFirstDay()
    {
        var data = Directory.CreateTempSubdirectory("tollaven-old-");
        foreach (var file in new DirectoryInfo(Path.Combine(AppContext.BaseDirectory, "foundation/before-the-lessons")).GetFiles())
            file.CopyTo(Path.Combine(data.FullName, file.Name));
        using var player = new Visitor(new() { Data = data.FullName, Start = Start.First }).WaitForStation();

        (string Name, string Value)[] had =
        [
            ("day", "7"), ("cash", "520"), ("jar", "13.5"), ("energy", "50"), ("chips", "600"), ("level", "5"), ("xp", "61"),
            ("fuel", "26"), ("stock", "10 Chips, 17 Cola, 18 Cola"), ("boxes", "10 Cookies"), ("orders", "Chocolate Bar"),
            ("storypage", "0"), ("tutorial", "none"), ("lesson", ""), ("window", ""),
        ];
        Assert.Equal(had, had.Select(fact => (fact.Name, Facts.Read(player, fact.Name))));
        Assert.Contains(The.Traffic.Cars, car => car.needFuelAmount == 16);

        // Newer parts of the game are still to come: the casino's owner fetches the player.
        Assert.True(new Shopkeeper(player).WorkUntil(() => Facts.Holds(player, "owner_distance > 0"), 300));
        Assert.True(The.Stars.exp > 61);
        Assert.Empty(player.App.Log.Errors);
        player.Kill();
        data.Delete(recursive: true);
    }
}
