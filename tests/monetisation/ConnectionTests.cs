/*
 * Checks when the no_internet window opens for players with forced adverts, when it closes again,
 * and who is spared it. Most tests put a simulated IConnectivity into Services.Connectivity,
 * change its answers and let simulated time pass. The first one uses a real server on this
 * machine, so it has to wait in real time as well. The last two call WebProbes directly, without
 * the window.
 */
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class ConnectionTests() : StoreTest("forced_ads = on")
{
    const string NoInternet = "no_internet";

    /// <summary>Simulated pages, which answer at once or not at all. So the tests can measure when the game asks them.</summary>
    sealed class Internet : IConnectivity
    {
        /// <summary>
        /// The index is the page number and the length is the number of pages, so an empty array
        /// means that there is nothing to ask.
        /// </summary>
        public bool[] Answering { get; set; } = [true, true, true];
        public List<(int Page, double At)> Asked { get; } = [];
        public int Pages => Answering.Length;
        public bool HasNetwork { get; set; } = true;
        public int Network => 0;
        public void Dispose() { }

        public Task<bool> Answers(int page, CancellationToken abort)
        {
            // The time is the game's own clock, not the computer's, so the pauses between requests
            // can be compared exactly however fast the test runs.
            Asked.Add((page, Game.App.Real.Now));
            return Task.FromResult(Answering[page]);
        }
    }

    static Internet Connect() => (Internet)(Services.Connectivity = new Internet());

    /// <summary>Runs frames until something has happened. Real requests take real time, so this waits between the frames.</summary>
    bool Soon(Func<bool> happened)
    {
        // The deadline counts real seconds, because a request that never finishes would otherwise
        // keep the loop going forever. The sleep gives the server's thread time to answer between
        // two frames.
        for (var giveUp = DateTime.UtcNow.AddSeconds(30); !happened() && DateTime.UtcNow < giveUp; Thread.Sleep(2))
            Player.Step();
        return happened();
    }

    [Fact]
    public void TheWindowOpensAndClosesWithTheConnection()
    {
        // With no status the server hangs up on each request, which has to count as no connection.
        using var server = new LocalServer { Status = null };
        Player.UseSettings("forced_ads = on", $"probe_hosts = {server.Address}");
        Player.LosePower();
        Assert.True(Soon(() => Window == NoInternet));
        Assert.StartsWith("GET /generate_204 ", server.Requests.First());
        Assert.Contains("Cache-Control: no-cache", server.Requests.First());

        // None of these keys may close the window or open another one over it, and the station's
        // clock has to stand still meanwhile.
        var station = StationSimulationTime.Now;
        Tap("Escape", "Tab", "P");
        Assert.Equal((NoInternet, false), (Window, The.BannerAds.IsBannerVisible));
        Assert.Equal(station, StationSimulationTime.Now, 0.1);
        AssertReadsWell();

        server.Status = 503; // any answer shows that there is a connection
        Assert.True(Soon(() => Window == ""));
        Assert.True(The.BannerAds.IsBannerVisible);
        // One outage makes one report, however many requests failed during it.
        Assert.Single(Services.Reports.Lines, line => line.Contains("Network:Offline"));
    }

    [Fact]
    public void TheLastGoodPageIsAskedFirstAndFailuresMakeTheWaitLonger()
    {
        using var day = The.Day.HoldTimer();
        var internet = Connect();
        // Only page 1 answers. The first 59 seconds hold a single round of requests, and the next
        // round follows within 5 more.
        internet.Answering = [false, true, false];
        Player.Wait(59);
        Assert.Equal([0, 1, 2], internet.Asked.Select(ask => ask.Page));

        internet.Asked.Clear();
        internet.Answering = [false, false, false];
        Player.Until(() => internet.Asked.Count == 3, 5);
        Player.Wait(1);
        // Page 1 was the last to answer, so the round starts there and wraps around to page 0.
        Assert.Equal([1, 2, 0], internet.Asked.Select(ask => ask.Page));
        Assert.Equal("", Window); // a single failure is ignored
        // By now 3.5 seconds have passed since the first failed round. The second one came after a
        // pause of about 2, and that opens the window.
        Player.Wait(2.5);
        Assert.Equal(NoInternet, Window);
        Player.Wait(40);
        // Page 1 is asked once in each round, so its times give the pauses between rounds. At the
        // earliest the rounds come at 0, 2, 5, 10, 18, 28 and 38 seconds. With 0.7 more for each
        // pause the last one comes at 42.2, still within the 43.5 seconds waited.
        var rounds = internet.Asked.Where(ask => ask.Page == 1).Select(ask => ask.At).ToList();
        foreach (var (index, pause) in ((double[])[2, 3, 5, 8, 10, 10]).Index())
            Assert.InRange(rounds[index + 1] - rounds[index], pause, pause + 0.7);

        // When the player comes back to the game, the next try follows at once.
        internet.Answering = [true, true, true];
        // The pause has grown to 10 seconds, so a window that closes within 1 second shows that
        // the return itself caused the new try.
        Player.App.SetFocus(focus: false, paused: true);
        Player.App.SetFocus(focus: true);
        Assert.True(Player.Until(() => Window == "", 1));
    }

    [Fact]
    public void AShortBreakIsIgnoredAndAPurchaseGoesOnOnceThePlayerIsOnline()
    {
        var internet = Connect();
        internet.HasNetwork = false;
        Player.Wait(1.5);
        internet.HasNetwork = true;
        Assert.False(Player.Until(() => ConnectionWatch.Offline, 3));

        internet.HasNetwork = false;
        Assert.True(Player.Until(() => Window == NoInternet, 3.6));
        Player.Wait(0.5);
        // The store can't open yet, so the click must leave the window as it is. It is remembered,
        // though: once the network is back, the store opens without another click.
        Click("No Ads button");
        Assert.Equal(NoInternet, Window);
        Assert.Equal(Services.Store.Price("no_ads"), Game.Store.Get("NoInternet.NoAdsPrice", ""));
        AssertReadsWell();

        internet.HasNetwork = true;
        Assert.True(Player.Until(() => Window == "store", 2));
        Click("TAKE IT");
        Assert.True(Adverts.NoAdsBought);
        // Losing the network opened the window within 3.6 seconds before. Now that the adverts are
        // bought, 5 seconds must change nothing.
        internet.HasNetwork = false;
        Assert.False(Player.Until(() => ConnectionWatch.Offline, 5));
    }

    [Theory]
    [InlineData("no ads")]
    [InlineData("pass")]
    [InlineData("newcomer")]
    [InlineData("switched off")]
    [InlineData("no consent")]
    [InlineData("no hosts")]
    public void PlayersWithoutForcedAdvertsCanPlayOffline(string why)
    {
        // Each case starts with the window open and then takes away one condition for forced
        // adverts or for the check itself. The window has to close by itself.
        var internet = Connect();
        internet.Answering = [false];
        Assert.True(Player.Until(() => Window == NoInternet, 6));
        if (why == "no ads")
            Adverts.RemoveAds();
        if (why == "pass")
            StationVip.Extend(Player.App.Calendar.Utc.AddDays(1));
        if (why == "newcomer")
            Game.Store.Set(ForcedAds.CasinoExitAdsUnlockedKey, false);
        if (why == "switched off")
            ForcedAds.SetForcedAds(false);
        if (why == "no consent")
            Services.Consent = new SlowConsent();
        // With no page to ask, even a missing network must not count as offline.
        if (why == "no hosts")
            (internet.Answering, internet.HasNetwork) = ([], false);
        // Cleared after the change, so the list shows whether pages are still asked once the check
        // has no purpose. Nothing may be added in the following 15 seconds or so.
        internet.Asked.Clear();
        Assert.True(Player.Until(() => Window == "", 2));
        Assert.False(Player.Until(() => ConnectionWatch.Offline, 15));
        Assert.Empty(internet.Asked);
    }

    [Fact]
    public async Task ARequestToASilentHostEnds()
    {
        // The system completes the connection for a listening socket, but nobody accepts it or
        // answers. The request must therefore give up by itself and return false; after 20 seconds
        // WaitAsync throws, so the test fails instead of hanging.
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        using var probes = new WebProbes($"http://{silent.LocalEndpoint}");
        var test = TestContext.Current.CancellationToken;
        Assert.False(await probes.Answers(0, test).WaitAsync(TimeSpan.FromSeconds(20), test));
    }

    [Fact]
    public void OnlyKnownPagesAreAskedAndRemoteOnesOnlyByHttps()
    {
        // Commas and spaces both separate hosts. A bare name gets https, this machine may use http
        // with its own port, and the path /x gives way to a known page.
        Assert.Equal(["https://a.example/generate_204", "http://127.0.0.1:81/generate_204", "https://c.example/hotspot-detect.html"],
            WebProbes.Addresses("a.example, http://127.0.0.1:81 https://c.example/x")!.Select(page => page.AbsoluteUri));
        // One bad entry is enough for null: http to a remote host, a scheme that isn't for the
        // web, four names in one list, or a name with something other than a port number after the
        // colon.
        foreach (var hosts in (string[])["http://a.example", "file:///tmp", "a b c d", "a:b"])
            Assert.Null(WebProbes.Addresses(hosts));

        // For remote hosts, the operating system says whether there is a network.
        using var far = new WebProbes("a.example");
        Assert.Equal(NetworkInterface.GetIsNetworkAvailable(), far.HasNetwork);
    }
}
