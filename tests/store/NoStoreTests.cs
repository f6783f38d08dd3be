using System.Text.RegularExpressions;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>The game as it is in packages, where nothing is sold for real money.</summary>
public sealed partial class NoStoreTests() : StoreTest("store = off")
{
    static Worker Sleeper => Worker.Named("Worker_Stocker")!;

    [GeneratedRegex(@"OFFER|VIP|forever|\bads\b|unavailable|\.99|shop…", RegexOptions.IgnoreCase)]
    private static partial Regex Selling { get; }

    void AssertNothingIsSold()
    {
        Assert.DoesNotContain(Player.Texts(), Selling.IsMatch);
        AssertReadsWell();
    }

    [Fact]
    public void NoWindowAndNoKeyMentionsTheStore()
    {
        StationExpansions.Grant(CarWashArea.Id);
        Tap("O", "V", "1", "2");
        Assert.Equal("", Window);
        AssertNothingIsSold();
        Tap("Tab");
        foreach (var page in (string[])["Furniture", "Expand", "Staff", "Services", "Statistics"])
        {
            Click(page);
            AssertNothingIsSold();
        }
        Tap("Escape");
        new Shopkeeper(Player).Wake(Sleeper);
        AssertNothingIsSold();
        Tap("2", "1");
        Assert.True(Sleeper is { IsOnDuty: true, shift.workForever: false });

        Tap("Tab");
        Click("Staff", "Station Team");
        Player.Wait(1); // the page counts whole seconds
        var left = Player.Texts().Where(text => text.StartsWith("6:", StringComparison.Ordinal));
        Assert.InRange(int.Parse(Assert.Single(left)[2..]), Sleeper.shift.GetRemainingWorkingTime() - 360 - 1, 59);
        AssertNothingIsSold();
    }

    [Fact]
    public void PlayersWhoHaveTooLittleAreToldSoButNotSentToAStore()
    {
        The.Energy.IncreaseCurrencyAndSave(-20);
        new Shopkeeper(Player).Wake(Sleeper);
        Tap("1");
        Assert.Contains("Not enough energy", The.Toasts.Shown);
        Tap("Escape");
        Computer.OfferMoneyPacks("upgrade", 100);
        Assert.Equal("Not enough cash", The.Toasts.Shown);
        Player.Wait(2);
        Assert.Equal("", Window);
    }

    [Fact]
    public void EarlierPurchasesStayUntilTheyExpire()
    {
        Sleeper.WorkerIAPBought(countHire: false);
        StationVip.Extend(Player.App.Calendar.Utc.AddDays(1));
        Player.LosePower().Wait(1);
        Assert.True(Sleeper.IsOnDuty);
        Tap("V");
        Assert.Contains("COLLECT GIFTS", Player.Texts());
        Player.App.Calendar.Skip(TimeSpan.FromDays(1));
        Player.Wait(1.5);
        Assert.Equal("", Window);
        AssertNothingIsSold();
    }

    [Fact]
    public void ChipsCostWhatTheyPayAndEachAmountIsSoldOnceADay()
    {
        var before = Balances;
        Tap("3");
        Player.Tap("1");
        Player.LosePower().Wait(1);
        Assert.Equal(before with { Cash = before.Cash - 10, Chips = before.Chips + 100 }, Balances);

        Tap("3", "1", "2", "1", "2");
        Assert.Equal(before with { Cash = before.Cash - 30, Chips = before.Chips + 300 }, Balances);
        Assert.Equal(2, Player.Texts().Count(text => text == "Back tomorrow"));
        AssertReadsWell();

        The.Day.DebugSetDay(The.Day.day + 1);
        Player.Step();
        Tap("1");
        Assert.Equal(before with { Cash = before.Cash - 40, Chips = before.Chips + 400 }, Balances);
    }
}
