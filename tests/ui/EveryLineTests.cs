using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>
/// Some places in the game show many different texts. These tests show each text in its place, even those that few players ever see, and
/// check that it can be read.
/// </summary>
public sealed class EveryLineTests() : StationTest(Start.Grown)
{
    T One<T>() => Station.Below().OfType<T>().Single();

    /// <summary>The English texts of these tables, with long values in their gaps.</summary>
    IEnumerable<string> Lines(params string[] tables) => tables
        .SelectMany(table => Player.App.Assets.Text($"texts/{table}.tsv").TrimEnd().Split('\n').Skip(1))
        .Select(row => row.Split('\t')[0].Split(KeyNames.Separator)[0])
        .Select(line => line.Replace("{0:text}", "ice cream freezer").Replace("{0}", "$1,250.00").Replace("\\n", "\n"))
        .Where(line => line[0] != '#' && !line.Contains('|'));

    static bool IsSentence(string line) => line.Any(char.IsLower) && line[^1] is '.' or '!' or '?';

    void AssertEachReadsWell<T>(List<T> lines, Element place, Action<T> show)
    {
        var misprints = new SortedSet<string>();
        Assert.NotEmpty(lines);
        foreach (var code in Loc.Codes.Reverse())
        {
            Loc.Select(code);
            ReadAll();
        }
        Player.Touch(); // some English texts are different on a touch screen
        ReadAll();
        Assert.True(misprints.Count == 0, string.Join('\n', misprints));

        void ReadAll()
        {
            foreach (var line in lines)
            {
                show(line);
                misprints.UnionWith(Player.Misprints(place));
                Assert.True(place.IsVisible, $"{place.Name} does not show {line}");
            }
        }
    }

    [Theory]
    [InlineData("", null)]
    [InlineData("price", 400f)] // next to this window, the helper has the least room
    [InlineData("price", 262f)] // the same on a screen of five to four
    public void LinesOfTheHelperInLessons(string about, float? windowFrom)
    {
        var helper = One<StationOnboardingPresentation>().helper;
        var lines = Lines("lessons", "equipment", "service_lessons")
            .Where(line => line.Contains(about, StringComparison.OrdinalIgnoreCase)).ToList();
        var titles = lines.Where(line => !line.Any(char.IsLower)).ToList();
        AssertEachReadsWell(lines.Where(IsSentence).Index().ToList(), helper, line =>
        {
            helper.Say(titles[line.Index % titles.Count], line.Item);
            helper.Show([], windowFrom is { } x ? new Rect(x, 0, 800, 800) : null, isLow: false);
        });
    }

    [Fact]
    public void LinesOfTheHelperInTheTasksWindow()
    {
        Player.Tap("T");
        Player.Wait(1.5);
        var bubble = One<GameTaskCanvasManager>().Below().OfType<SpeechBubble>().Single();
        AssertEachReadsWell(Lines("tasks").Where(IsSentence).ToList(), bubble, bubble.Message.Say);
    }

    [Fact]
    public void LinesOfTheCasinoOwner()
    {
        var story = Station.Add(new CasinoIntroPresentation());
        var hints = Lines("casino-story").Where(line => line.Contains("Zadovo") || line.Contains("casino") || line.Contains("exit"));
        AssertEachReadsWell([.. hints], story, story.ShowHint);
        AssertEachReadsWell([.. Lines("casino-story").Except(hints).Where(IsSentence)], story.Dialogue,
            line => story.ShowChoice(line, () => { }));
    }

    [Fact]
    public void LinesOnTheLoadingScreen()
    {
        var cover = Station.Add(new BootCover());
        AssertEachReadsWell(Lines("startup").Where(line => !line.Any(char.IsLower)).ToList(), cover, line => cover.Show(1, line));
    }

    [Theory]
    [InlineData("")]
    [InlineData("Harbour: ")]
    public void ProductNamesOnTheDeliveryCard(string caption)
    {
        var orders = The.Orders.orderManager;
        orders.PlaceOrder(Catalogue.Items[0]);
        Player.Wait(0.6);
        var card = Station.Below().OfType<OrderDeliveryCanvas>().First();
        var name = card.Below().OfType<CapitalsLabel>().Single();
        AssertEachReadsWell(Catalogue.Items.Where(item => caption == "" || item.harbourAisle != Aisles.Nowhere).ToList(), name,
            item => name.Text = caption + item.itemName);
    }
}
