using System.Text.RegularExpressions;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using static Tollaven.StationOnboardingStep.Kind;

namespace Tollaven.Tests;

public sealed class FirstDayTests : FirstDayTest
{
    [Theory]
    [InlineData("de")]
    [InlineData("ar")]
    public void TheHelperLeadsANewcomerToTheSecondDay(string language)
    {
        Loc.Set(language);
        Assert.Equal((8, 40), (The.Fuel.currentFuel, The.Cash.currencyAmount));
        var shown = Lessons.Guidance.Presentation;
        List<string> titles = [], faults = [];
        var since = 0;
        Player.Stepped = () =>
        {
            if (Lesson == "" || titles.Contains(Lesson) || ++since < 3)
                return;
            since = 0;
            titles.Add(Lesson);
            faults.AddRange(Player.Misprints().Where(fault => fault.Contains("/Guidance/")));
            if (shown.Tip is { } tip && shown.helper.OnScreen.Contains(tip)
                || The.PaymentScreens.Open is { } screen && shown.helper.OnScreen.Overlaps(screen.OnScreen))
                faults.Add($"{Lesson} covers what it points at");
        };
        FollowToTheSecondDay();

        Assert.Empty(faults);
        string[] taught =
        [
            "LOOK AROUND", "WALK AROUND", "PICK UP YOUR STOCK", "STOCK YOUR SHELF", "CHOOSE YOUR PRICE", "YOUR FIRST CUSTOMERS",
            "GIVE THE RIGHT CHANGE", "TAKE A CARD PAYMENT", "LEAVE THE REGISTER", "ORDER MORE STOCK", "GET STOCK SOONER",
            "STOCK YOUR FRIDGE", "RUN YOUR MARKET", "CHOOSE THE RIGHT NOZZLE", "FILLING THE CAR", "YOUR FUEL TANK IS EMPTY",
            "REFILL SOONER", "CONNECT THE FUEL TRUCK", "COLLECT THE FUEL PAYMENT", "BACK TO YOUR STATION", "END YOUR DAY",
        ];
        Assert.Equal(taught, titles.Where(taught.Contains));
        Assert.DoesNotContain("OPEN THE BOX", titles); // boxes open by themselves
        Assert.Equal(-1, Lessons.GuidanceStage);
        FollowUntil(() => CasinoIntro.HasReachedIntro, 90);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(8)]
    public void SlowReadersStillSeeTheFirstCarAtNoonAndTheTankerByDay(double reads)
    {
        var newcomer = new Newcomer(Player) { Reads = reads };
        float HourOf(string lesson) => newcomer.FollowUntil(() => Lesson == lesson, 600) ? The.Day.CurrentGameHour : 0;
        Assert.InRange(HourOf("CHOOSE THE RIGHT NOZZLE"), 12, 13.5f);
        Assert.InRange(HourOf("CONNECT THE FUEL TRUCK"), 13, 16.5f);
    }

    [Theory]
    [InlineData("en", "There is a box of chips by the market door. Walk over and pick it up.", "box of chips")]
    [InlineData("en", "Enter $12.35 on the card terminal, then tap OK.", "$12.35|E")]
    [InlineData("en", "Walk up to the EV attendant and tap the hand button.", "E")]
    [InlineData("de", "Open the Market tab, then the Drinks tab, to order drinks.", "„Shop“|„Getränke“")]
    [InlineData("de", "Tap the fuel counter to serve your customer.", "E|Tankkasse")]
    [InlineData("ru", "Return to the register and tap the counter.", "кассе|E")] // including the ending
    [InlineData("ja", "There is a box of chips by the market door. Walk over and pick it up.", "チップスの箱")]
    public void TheHelperHighlightsWhatToUse(string language, string english, string highlighted)
    {
        Loc.Set(language);
        var marked = Regex.Matches(HelperWords.Highlight(Loc.T(english)), "<color=#\\w+>(.*?)</color>");
        Assert.Equal(highlighted, string.Join('|', marked.Select(mark => mark.Groups[1].Value)));
    }

    [Fact]
    public void OtherWindowsPauseTheStepAndThePlayerStaysAtTheRegister()
    {
        FollowTo("PICK UP YOUR STOCK");
        Player.Tap("P");
        Player.Wait(0.5);
        Assert.Equal(("", 0), (Lesson, The.Hud.itemPointer.Opacity));
        Player.Tap("Escape");
        Player.Wait(0.5);
        Assert.Equal("PICK UP YOUR STOCK", Lesson);

        FollowTo("YOUR NEXT CUSTOMER");
        Player.Tap("Escape");
        Player.Wait(0.5);
        Assert.Equal("settings", Window);
        Player.Tap("Escape");
        Player.Tap("1");
        Player.Wait(60);
        Assert.Equal((true, "", 3), (The.Station.servicePoint.IsServing, Window, The.Customers.marketCustomers.Count));
        Assert.Equal(CashCustomer, FirstDay.Current);
    }

    [Fact]
    public void OlderSavedGamesSkipTheFirstDay()
    {
        Player.Kill();
        var store = new Store(Player.Data);
        store.Clear();
        store.Set("Day", 3);
        store.Set("CurrentFuel", 31);
        store.Save();
        Player.ComeBack();
        Player.WaitForStation().Wait(1);
        Assert.Equal((false, "", 31), (FirstDay.Active, Lesson, The.Fuel.currentFuel));
    }
}
