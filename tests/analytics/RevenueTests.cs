using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class RevenueTests : StationTest
{
    static RevenueAnalytics Revenue => The.Revenue;

    string Inbox => Path.Combine(Player.Data, RevenuePaidAdInbox.FileName);
    string Save => Path.Combine(Player.Data, "store.json");

    static int Reported(string name) => Services.Reports.Last.Count(report => report.Name == name);
    static List<object> ImpressionIds =>
        [.. Services.Reports.Last.Where(report => report.Name is "Impression" or "ad_impression").Select(ad => ad.Data!["impression_id"])];
    static RevenuePaidAdInbox.Ad Ad(double dollars, string network = "Net") => RevenuePaidAdInbox.From("INTER", "u", new(network, dollars));

    /// <summary>Starts the game again, but only runs it until the journal has been sent. The station hasn't loaded yet.</summary>
    void StartAgain(Action? between = null)
    {
        Player.Kill();
        between?.Invoke();
        Player.ComeBack();
        PrivacyFlow.RegisterAds(() => { });
        Player.Wait(1.1);
    }

    [Fact]
    public void AdsFromAnotherThreadAreReportedOnceWheneverThePowerFails()
    {
        var mediator = new Thread(() => Array.ForEach([Ad(0.1), Ad(0.6), Ad(0.1, " "), Ad(double.NaN), Ad(0)], Revenue.PaidAdArrived));
        mediator.Start();
        mediator.Join();
        List<(string Save, string Inbox, int Reported)> cuts = [];
        void Keep() => cuts.Add((File.ReadAllText(Save), File.Exists(Inbox) ? File.ReadAllText(Inbox) : "", Reported("ad_impression")));
        Game.Store.Save();
        Keep();
        AtomicSaveFile.Written.Add(Keep);
        Player.Step();
        AtomicSaveFile.Written.Remove(Keep);
        Assert.Equal([0, 0, 1, 2], cuts.Select(cut => cut.Reported));
        var ids = ImpressionIds;

        foreach (var cut in cuts)
        {
            StartAgain(() =>
            {
                File.WriteAllText(Save, cut.Save);
                File.WriteAllText(Inbox, cut.Inbox);
            });
            Assert.Equal((2 - cut.Reported, 2 - cut.Reported), (Reported("Impression"), Reported("ad_impression")));
            Assert.Equal(ids.Skip(2 * cut.Reported), ImpressionIds); // so that services recognise known adverts
            Assert.Empty(RevenuePaidAdInbox.Read(Inbox));
            Assert.Equal(0, Revenue.Pending);
        }
    }

    [Fact]
    public void APurchaseIsKeptUntilAllServicesHaveReceivedIt()
    {
        const string Proof = """{"Store": "Sandbox", "Payload": "{\"json\": \"sale\", \"signature\": \"seal\"}"}""";
        var (events, sale) = (new UnreliableSink(Services.Events) { IsReady = false }, new Receipt("cash_450", "t1") { Quantity = 2 });
        (Services.Events, Services.Cloud) = (events, new UnreliableSink(Services.Cloud) { Throws = true });
        Revenue.Purchase(sale, "pack", 4.99m, " usd ");
        Revenue.Purchase(sale with { Proof = Proof }, "pack", 4.99m, "USD");
        Assert.Equal((1, 0), (Revenue.Pending, Reported("Business")));
        events.IsReady = true;
        Player.Wait(3);
        var business = Assert.Single(Services.Reports.Last, report => report.Name == "Business").Data!;
        Assert.Equal<object>([998, "USD", "seal"], [business["amount"], business["currency"], business["signature"]]);

        StartAgain();
        Revenue.Purchase(sale, "pack", 4.99m, "USD");
        Assert.Equal((0, 0, 1), (Revenue.Pending, Reported("Business"), Reported("purchase")));
    }

    [Theory]
    [InlineData("""{"records": [{"id": """)]
    [InlineData("""{"records": [{"id": "a", "receipt": null}]}""")]
    public void ADamagedJournalIsKeptUnderAnotherKey(string text)
    {
        Game.Store.Set(RevenueJournal.PendingKey, text);
        Game.Store.Save();
        StartAgain();
        Assert.Equal(["Revenue journal could not be read: JsonException"], Player.App.Log.Errors);
        StartAgain();
        Assert.Equal(text, Game.Store.Get(RevenueJournal.PendingKey + ".damaged", ""));
        Player.EarlierErrors.Clear();
    }

    [Fact]
    public void TheIntervalIsTheLastValidRemoteValue()
    {
        Player.UseSettings("remote_values = ours.json");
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
            Player.EarlierErrors.Clear();
        }
    }

    [Fact]
    public void EachSessionIsReportedOnce()
    {
        Player.App.SetFocus(focus: false, paused: true);
        Player.App.SetFocus(focus: true);
        Player.Wait(7.2);
        Player.App.SetFocus(focus: false, paused: true);
        Player.Quit();
        Assert.Equal([7], Services.Reports.Last.Where(report => report.Name == "Session:Duration").Skip(1).Select(report => report.Value));
        Player.ComeBack();
    }
}
