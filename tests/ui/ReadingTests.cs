using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Plays at the station and checks every text that appears, in all fifteen languages.</summary>
public sealed class ReadingTests : StationTest
{
    readonly Proofreading reading;

    public ReadingTests() => Player.Stepped = (reading = new(Player)).Look;

    void AssertNoMisprints() => Assert.True(reading.Misprints.Count == 0, string.Join('\n', reading.Misprints));

    void Click(string name)
    {
        Player.ClickOn(name);
        Player.Wait(0.6);
    }

    [Fact]
    public void TextsOfADayAtTheCountersReadWell()
    {
        var day = The.Day;
        Assert.True(new Shopkeeper(Player).WorkUntil(
            () => day.dayPart == DayNightCycle.DayParts.End && DayNightCycle.AllServiceDone && !OnboardingModalScope.AnyModalOpen, 600));
        Player.Wait(1);
        Player.Tap("N");
        Assert.True(Player.Until(() => OnboardingModalScope.OpenViews.Contains("level_results"), 10));
        Player.Wait(5);
        Click("START NEW DAY");
        Assert.True(Player.Until(() => OnboardingModalScope.OpenViews.Contains("day_reward"), 10));
        Player.Wait(1);
        AssertNoMisprints();
    }

    [Fact]
    public void TextsOfEveryLevelReadWell()
    {
        var stars = The.Stars;
        for (var level = 2; level <= Catalogue.Items.Max(item => item.levelToOrder); level++)
        {
            stars.IncreaseExp(stars.ExpToNextLevel, showUI: false);
            Player.Wait(2);
            Player.Tap("Escape");
        }
        Assert.Contains(reading.Seen, text => text.Contains("UNLOCKED AT LEVEL"));
        AssertNoMisprints();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(30)]
    public void TextsOnTheTabletReadWell(int level)
    {
        The.Stars.JumpToLevel(level);
        Player.Tap("Tab");
        Player.Wait(0.6);
        // Presses every button once. The newest buttons come first, so that each page is finished before the next one opens.
        var tablet = OnboardingModalScope.Top!.Node;
        var (pressed, waiting) = (new HashSet<Button>(), new Stack<Button>());
        for (var i = 0; i < 500 && (i == 0 || waiting.Count > 0); i++)
        {
            if (waiting.TryPop(out var next) && next.Alive() is { IsVisible: true })
            {
                next.Click();
                Player.Wait(0.3);
            }
            foreach (var button in tablet.Below().OfType<Button>()
                .Where(button => button is { IsVisible: true } and not CloseButton && pressed.Add(button)))
                waiting.Push(button);
        }
        Assert.Contains(reading.Seen, text => text.EndsWith("Profit"));
        AssertNoMisprints();
    }

    [Fact]
    public void TextsOfSettingsAndPricesReadWell()
    {
        Player.Tap("P");
        Player.Wait(0.6);
        Click("PRIVACY SETTINGS");
        Click("LANGUAGE");
        var prices = Station.Below().OfType<PricePanel>().Single();
        foreach (var item in Catalogue.Items.Where(item => item.maxUnitSalePrice > item.unitPurchasePrice))
        {
            prices.Open(item);
            Player.Wait(0.3);
        }
        AssertNoMisprints();
    }

    [Fact]
    public void EverySentenceFitsOnAToast()
    {
        const string PrivacyNotice = "With your permission"; // a whole paragraph, read on its card
        static bool IsSentence(string key) => key.Count(' ') >= 4 && !key.Contains('|'); // bars separate the words that the helper stresses
        foreach (var sentence in Loc.Keys.Where(key => IsSentence(key) && !key.StartsWith(PrivacyNotice, StringComparison.Ordinal)))
        {
            The.Toasts.OpenNotification(sentence, 1);
            Player.Wait(0.3);
        }
        AssertNoMisprints();
    }
}
