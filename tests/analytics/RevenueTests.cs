using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class RevenueTests : StationTest
{
    static RevenueAnalytics Revenue => RevenueAnalytics.Active!;

    string Inbox => Path.Combine(Player.Data, RevenuePaidAdInbox.FileName);
    string Save => Path.Combine(Player.Data, "store.json");

    static int Told(string name) => Services.Reports.Last.Count(report => report.Name == name);
    static List<object> ImpressionIds =>
        [.. Services.Reports.Last.Where(report => report.Name is "Impression" or "ad_impression").Select(ad => ad.Data!["impression_id"])];
    static RevenuePaidAdInbox.Ad Ad(double dollars, string network = "Net") => RevenuePaidAdInbox.From("INTER", "u", new(network, dollars));

    /// <summary>Only as far as the journal needs: the station is still covered.</summary>
    void StartAgain(Action? between = null)
    {
        Player.Kill();
        between?.Invoke();
        Player.ComeBack();
        PrivacyFlow.RegisterAds(() => { });
        Player.Wait(1.1);
    }

    [Fact]
    public void AdsFromAnotherThreadAreToldOnceWhereverThePowerGoes()
    {
        var mediator = new Thread(() => Array.ForEach([Ad(0.1), Ad(0.6), Ad(0.1, " "), Ad(double.NaN), Ad(0)], Revenue.PaidAdArrived));
        mediator.Start();
        mediator.Join();
        List<(string Save, string Inbox, int Told)> cuts = [];
        void Keep() => cuts.Add((File.ReadAllText(Save), File.Exists(Inbox) ? File.ReadAllText(Inbox) : "", Told("ad_impression")));
        Game.Store.Save();
        Keep();
        AtomicSaveFile.Written.Add(Keep);
        Player.Step();
        AtomicSaveFile.Written.Remove(Keep);
        Assert.Equal([0, 0, 1, 2], cuts.Select(cut => cut.Told));
        var ids = ImpressionIds;

        foreach (var cut in cuts)
        {
            StartAgain(() =>
            {
                File.WriteAllText(Save, cut.Save);
                File.WriteAllText(Inbox, cut.Inbox);
            });
            Assert.Equal((2 - cut.Told, 2 - cut.Told), (Told("Impression"), Told("ad_impression")));
            Assert.Equal(ids.Skip(2 * cut.Told), ImpressionIds); // so whoever had it before the cut knows it again
            Assert.Empty(RevenuePaidAdInbox.Read(Inbox));
            Assert.Equal(0, Revenue.Pending);
        }
    }

    [Fact]
    public void APurchaseWaitsForWhoeverHasNotTakenIt()
    {
        const string Proof = """{"Store": "Sandbox", "Payload": "{\"json\": \"sale\", \"signature\": \"seal\"}"}""";
        var (events, sale) = (new MoodySink(Services.Events) { IsReady = false }, new Receipt("cash_450", "t1") { Quantity = 2 });
        (Services.Events, Services.Cloud) = (events, new MoodySink(Services.Cloud) { Throws = true });
        Revenue.Purchase(sale, "pack", 4.99m, " usd ");
        Revenue.Purchase(sale with { Proof = Proof }, "pack", 4.99m, "USD");
        Assert.Equal((1, 0), (Revenue.Pending, Told("Business")));
        events.IsReady = true;
        Player.Wait(3);
        var business = Assert.Single(Services.Reports.Last, report => report.Name == "Business").Data!;
        Assert.Equal<object>([998, "USD", "seal"], [business["amount"], business["currency"], business["signature"]]);

        StartAgain();
        Revenue.Purchase(sale, "pack", 4.99m, "USD");
        Assert.Equal((0, 0, 1), (Revenue.Pending, Told("Business"), Told("purchase")));
    }

    [Theory]
    [InlineData("""{"records": [{"id": """)]
    [InlineData("""{"records": [{"id": "a", "receipt": null}]}""")]
    public void AJournalThatCannotBeReadIsSetAside(string text)
    {
        Game.Store.Set(RevenueJournal.PendingKey, text);
        Game.Store.Save();
        StartAgain();
        Assert.Equal(["Revenue journal could not be read: JsonException"], Player.App.Log.Errors);
        StartAgain();
        Assert.Equal(text, Game.Store.Get(RevenueJournal.PendingKey + ".damaged", ""));
    }

    [Fact]
    public void TheIntervalIsTheLastGoodRemoteValue()
    {
        Player.ShipWith("remote_values = ours.json");
        (string Value, float Seconds, string Bucket)[] launches =
        [
            ("90", 90, "90"), ("0", 90, "90"), ("\"1e99\"", 90, "90"), ("\" 45.5\"", 45.5f, "other"), ("{", 45.5f, "other"),
            ("\"\"", 120, "120"),
        ];
        foreach (var (value, seconds, bucket) in launches)
        {
            StartAgain(() => File.WriteAllText(Path.Combine(Player.Data, "ours.json"), $$"""{"intersitialFreq": {{value}}}"""));
            Assert.Equal(seconds, AnalyticsManager.InterstitialFrequency);
            var dimensions = Services.Reports.Last.Select(report => report.Data?.GetValueOrDefault("dimension01"));
            Assert.Equal(bucket, dimensions.Last(each => each != null));
            Assert.Equal(value == "{" ? 1 : 0, Player.App.Log.Errors.Count());
        }
    }

    [Fact]
    public void AStretchOfPlayIsToldOnce()
    {
        Player.App.Attend(focus: false, paused: true);
        Player.App.Attend(focus: true);
        Player.Wait(7.2);
        Player.App.Attend(focus: false, paused: true);
        Player.Quit();
        Assert.Equal([7], Services.Reports.Last.Where(report => report.Name == "Session:Duration").Skip(1).Select(report => report.Value));
        Player.ComeBack();
    }
}
