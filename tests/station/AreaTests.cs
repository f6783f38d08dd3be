using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Checks that the areas fit together. Each of them is written without knowing the others.</summary>
public sealed class AreaTests
{
    static IEnumerable<string> Twice(IEnumerable<string> names) =>
        names.GroupBy(name => name, StringComparer.OrdinalIgnoreCase).Where(same => same.Count() > 1).Select(same => same.Key);

    [Fact]
    public void NoNameOrKeyIsUsedTwice()
    {
        var bindings = Startup.Areas.SelectMany(area => area.Keys).ToList();
        Assert.Empty(Twice(bindings.Select(binding => binding.Action)));
        Assert.Empty(Twice(bindings.SelectMany(binding => binding.Keys.Select(key => $"{key} in {binding.In}"))));
        Assert.Empty(Twice(Startup.DebugOptions.Select(option => option.Name)));
        Assert.Empty(Twice(Facts.Names));
        // In the boat market's shop, a card takes the last place at the side.
        foreach (var (shop, room) in new[] { (Shops.Station, TabletShopUI.MostAtSide), (Shops.Harbour, TabletShopUI.MostAtSide - 1) })
        {
            var entries = Startup.TabletEntries.Where(entry => entry.Shown.HasFlag(shop)).ToList();
            Assert.Empty(Twice(entries.Select(entry => entry.Title)));
            Assert.Empty(Twice(entries.Select(entry => $"{entry.Place} {(entry.IsLink ? "among the links" : "at the side")}")));
            Assert.InRange(entries.Count(entry => !entry.IsLink), 1, room);
        }
    }

    [Fact]
    public void EveryAreaIsStarted() =>
        Assert.Empty(typeof(Area).Assembly.GetTypes().Where(type => !type.IsAbstract && type.IsSubclassOf(typeof(Area)))
            .Except(Startup.Areas.Select(area => area.GetType())));

    [Fact]
    public void AGrownStationIsSavedAndASavedGameOverridesTheStartOption()
    {
        using var grown = new Visitor(new() { Start = Start.Grown }).WaitForStation().LosePower();
        Assert.Equal(StarLevels.Rows.Length + 1, The.Stars.level);
        Assert.Equal(4, ActiveSet<Pump>.Count());
        Assert.False(The.Shops.station.AreMarketShelvesEmpty);
        The.Stars.JumpToLevel(3);
        grown.Quit();

        using var again = new Visitor(new() { Start = Start.Grown, Data = grown.Data }).WaitForStation();
        Assert.Equal(3, The.Stars.level);
        Assert.Empty(grown.Errors.Concat(again.Errors));
    }

    [Fact]
    public void TheDebugCalendarKeepsItsOffsetAfterQuitAndKill()
    {
        using var script = new Script(TextWriter.Null);
        Assert.True(script.Play(["option window off", "debug calendar 24", "quit", "debug calendar 2", "wait 0.1", "kill", "wait 0.1"]));
        Assert.Equal(26, (Game.App.Calendar.Utc - DateTime.UtcNow).TotalHours, 0.01);
    }
}
