using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Tests of a game that is shipped with a telemetry partner, from the very first launch.</summary>
public sealed class PrivacyTests() : StationTest(Start.First, "partner = Veltrix", "social_app_id = 77", "terms = https://example.org")
{
    static PrivacyFlow Flow => The.Privacy;

    /// <summary>Cuts the power and starts the next run, but doesn't run its first frame yet.</summary>
    void StartAgain()
    {
        Player.Kill();
        Player.ComeBack();
    }

    void StartAfterTheLessons()
    {
        Startup.SkipLessons(Game.Store);
        Game.Store.Save();
        Player.LosePower();
    }

    static List<string> Listen(string channel)
    {
        var heard = Services.Reports.Last.Where(report => report.Channel == channel).Select(report => report.Name).ToList();
        Services.Reports.Written.Add(report => heard.AddRange(report.Channel == channel ? [report.Name] : []));
        return heard;
    }

    void Tap(params string[] keys)
    {
        foreach (var key in keys)
        {
            Player.Tap(key);
            Player.Wait(0.3);
        }
    }

    void OpenCardFromSettings()
    {
        Player.ClickOn("PRIVACY SETTINGS");
        Player.Wait(0.3);
        Assert.Equal("settings privacy", Window);
    }

    [Fact]
    public void NothingReachesThePartnerBeforeAYesOrAfterItIsWithdrawn()
    {
        StartAfterTheLessons();
        var heard = Listen("partner");
        Player.Wait(25);
        Tap("Escape");
        Assert.Equal("privacy", Window);
        Assert.Null(Player.Station);
        Assert.False(PrivacyFlow.StartupSettled || PrivacyFlow.CanLoadAds);
        AssertReadsWell();
        Assert.Empty(heard);

        Tap("Return");
        Player.WaitForStation();
        Assert.Contains("session_started", heard);
        Tap("P");
        OpenCardFromSettings();
        AssertReadsWell();
        Tap("Space", "Escape"); // not saved
        Assert.Equal("settings", Window);
        Assert.True(Services.Partner.CollectionAllowed);
        Assert.Single(heard, "session_started");

        OpenCardFromSettings();
        Tap("Space");
        heard.Clear();
        Tap("Return");
        Assert.Equal("settings", Window);
        Tap("Escape", "Tab", "Escape");
        Player.Wait(45);
        Assert.Empty(heard);
        Assert.True(PrivacyFlow.CanShowAds);

        Player.LosePower();
        heard = Listen("partner");
        Tap("P");
        OpenCardFromSettings();
        Assert.Contains("Off: play without sharing with Veltrix", Player.Texts());
        Assert.Empty(heard);
    }

    [Fact]
    public void WithoutAPartnerNobodyIsAskedAndNothingIsReported()
    {
        Tap("Return"); // agrees while there still is a partner
        Player.UseSettings();
        StartAgain();
        var (partner, social) = (Listen("partner"), Listen("social"));
        Player.WaitForStation().Wait(25);
        AppEventsLog.LevelAchieved(2);
        Assert.Equal("story", Window);
        Assert.True(PrivacyFlow.CanShowAds);
        Assert.Empty(partner.Concat(social));
    }

    [Fact]
    public void TheKeyThatAnswersTheCardDoesNotOpenItAgain()
    {
        StartAfterTheLessons();
        Tap("Return");
        Player.WaitForStation();
        Tap("P", "Down", "Down", "Down", "Down", "Down", "Down", "Right", "Return");
        Assert.Equal("settings privacy", Window);
        Tap("Return");
        Assert.Equal("settings", Window);
    }

    [Fact]
    public void AYesIsOnlyValidForTheSameTextAndPartner()
    {
        bool AsksAgain(string partner)
        {
            Player.UseSettings("partner = " + partner);
            StartAgain();
            Player.Wait(0.2);
            Assert.Equal(!Flow.NeedsScreen, Services.Partner.CollectionAllowed);
            return Window == "privacy";
        }

        Tap("Return");
        Assert.False(AsksAgain("Veltrix"));
        Assert.True(AsksAgain("Somebody Else"));
        Assert.Contains(Player.Texts(), text => text.Contains("data with Somebody Else to"));
        Game.Store.Set(PrivacyState.VersionKey, 2);
        Game.Store.Save();
        Assert.True(AsksAgain("Veltrix"));
    }

    [Fact]
    public void TheServicesFormWaitsForTheCardAndEverythingElseForTheForm()
    {
        StartAgain();
        var (service, adStarts, social) = (new SlowConsent(), 0, Listen("social"));
        Services.Consent = service;
        PrivacyFlow.RegisterAds(() => adStarts++);
        Player.Wait(0.2);
        service.Requests.Single().Answer(null);
        Player.Wait(40);
        Assert.Null(service.Dismiss);

        Tap("Return");
        Assert.True(PrivacyFlow.PermissionPromptVisible);
        Assert.False(PrivacyFlow.StartupSettled || Services.Partner.CollectionAllowed || adStarts > 0);
        service.Status = ConsentStatus.Obtained;
        service.Dismiss!(null);
        Player.Wait(0.2);
        Assert.True(PrivacyFlow.CanShowAds && Services.Partner.CollectionAllowed && adStarts == 1);

        // The form didn't include the social network.
        AppEventsLog.LevelAchieved(2);
        Assert.False(Services.AppEvents.IsInitialised);
        Game.Store.Set(PrivacyPlatform.AdditionalConsentKey, "1~35.89");
        social.Clear();
        Player.App.SetFocus(focus: false, paused: true);
        Player.App.SetFocus(focus: true);
        AppEventsLog.LevelAchieved(2);
        AppEventsLog.LevelAchieved(2);
        AppEventsLog.AdRevenue("BANNER", 0.1);
        Player.App.SetFocus(focus: false, paused: true);
        Player.App.SetFocus(focus: true);
        Assert.Equal([Report.Attribute, "ActivateApp", "AchievedLevel", "ActivateApp"], social);

        // A milestone that the network failed to take is reported when it is reached again.
        var network = Services.AppEvents;
        var failing = new UnreliableSink(Services.Events);
        Services.AppEvents = new LocalAppEvents(failing);
        Services.AppEvents.Initialise("77", () => failing.Throws = true);
        AppEventsLog.LevelAchieved(3);
        Services.AppEvents = network;
        social.Clear();
        AppEventsLog.LevelAchieved(3);
        Assert.Equal(["AchievedLevel"], social);
    }

    [Fact]
    public void AFailingServiceIsAskedLessAndLessOftenAndTheCardStaysOpen()
    {
        StartAgain();
        var service = new SlowConsent { Status = ConsentStatus.NotRequired, IsReachable = false };
        Services.Consent = service;
        Player.Wait(0.2);
        Tap("O", "Space");
        Player.Wait(70);
        service.Requests.Single().Answer(null); // after the timeout
        Assert.False(PrivacyFlow.CanRequestAds);

        service.IsReachable = true;
        for (var i = 0; i < 5; i++)
        {
            Assert.True(Player.Until(() => Flow.State.Busy, 301));
            service.Requests[^1].Answer(i < 4 ? new(2, "No network") : null);
        }
        Assert.Equal([60, 120, 240, 300], Gaps(service.Requests.Skip(1).Select(request => request.At)));
        Assert.True(PrivacyFlow.CanRequestAds);
        Assert.Contains("Off: play without sharing with Veltrix", Player.Texts());
    }

    [Fact]
    public void APartnerThatDoesNotAnswerIsAskedAgain()
    {
        var partner = new SlowPartner();
        Services.Partner = partner;
        Tap("Return");
        partner.Starts.Single().Answer(false);
        Assert.True(Player.Until(() => partner.Starts.Count == 3, 50));
        partner.Starts[1].Answer(false); // after the timeout
        partner.Starts[2].Answer(true);
        Player.Wait(55);
        Assert.Equal([5 + 1, 30 + 10], Gaps(partner.Starts.Select(start => start.At)), (one, other) => Math.Abs(one - other) <= 1);
    }

    static int[] Gaps(IEnumerable<double> times) => [.. times.Zip(times.Skip(1), (from, to) => (int)Math.Round(to - from))];
}
