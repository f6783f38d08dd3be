/*
 * Drives the game's advert code against a scripted service, so that news which a remote one could
 * send late, or not at all, comes exactly when a test wants it. The constructor puts the service
 * into Services.Ads and turns three signals into words in one shared list, which keeps their
 * order. Each test then passes news to Ads.Hear, lets simulated time go by, and compares the
 * words, the recorded load and show requests and the banner.
 */
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Tests for things that a remote advert service may do, but the built-in one never does.</summary>
public sealed class AdServiceTests : StationTest
{
    readonly FarService far = new();
    readonly List<string> events = [];

    public AdServiceTests() : base(Start.Open, "forced_ads = on")
    {
        Services.Ads = far;
        RewardedAds.RewardSuccess.Add(() => events.Add("paid"));
        RewardedAds.RewardHidden.Add(() => events.Add("over"));
        InterstitialAds.InterstitialDismissed.Add(() => events.Add("dismissed"));
    }

    static AdMediationManager Ads => The.AdMediation;
    static RewardedAds Rewarded => The.RewardedAds;
    static bool HasBanner => The.BannerAds.IsBannerVisible;

    /// <summary>
    /// Records requests and does nothing else: Load and Show send no news back, and Start drops the
    /// callback that could carry it. IsReady is true from the beginning, so a test that expects no
    /// advert can't pass merely because none was ready.
    /// </summary>
    sealed class FarService : IAdService
    {
        public List<AdKind> Loads { get; } = [];
        public List<AdKind> Shows { get; } = [];
        public AdMediator Mediator { get; } = new("far");
        public bool RewardsLate => true;
        public double SecondsUntilRewarded => 0;
        public void Start(Action started, Action<AdNews> tell) => started();
        public void Load(AdKind kind) => Loads.Add(kind);
        public bool IsReady(AdKind kind) => true;
        public void Show(AdKind kind, string placement) => Shows.Add(kind);
        public void ShowBanner(bool visible) { }
    }

    [Theory]
    [InlineData(AdStep.Hidden, true, "paid over")]
    [InlineData(AdStep.Hidden, false, "over")]
    [InlineData(AdStep.DisplayFailed, false, "over")]
    public void TheEndIsRaisedOnceAndNeverBeforeTheReward(AdStep end, bool rewardFollows, string expected)
    {
        // In the first case the reward comes a second after Hidden, yet "paid" must stand before
        // "over", so the end has to be held back for at least that second. Without a reward,
        // "over" must still come within the 4 seconds waited in total.
        Rewarded.ShowRewardedAd("Money_RewardedAd");
        Ads.Hear(new(AdKind.Rewarded, end));
        Player.Wait(1);
        if (rewardFollows)
            Ads.Hear(new(AdKind.Rewarded, AdStep.RewardReceived));
        Player.Wait(3);
        Assert.Equal(expected, string.Join(' ', events));
        Assert.Equal([AdKind.Rewarded], far.Loads);
        Assert.True(Rewarded.IsRewardedVideoAdAvailable());
    }

    [Fact]
    public void FailedLoadsAreTriedAgainAfterLongerAndLongerWaits()
    {
        int SecondsToRetry(AdKind kind)
        {
            // Cleared first, or a load recorded earlier would end the wait at once. The limit of
            // 70 lies just above the longest expected wait, 64.
            far.Loads.Clear();
            var start = Player.App.Game.Now;
            Ads.Hear(new(kind, AdStep.LoadFailed));
            Player.Until(() => far.Loads.Contains(kind), 70);
            return (int)Math.Round(Player.App.Game.Now - start);
        }

        Game.Store.Set(InterstitialAds.InterstitialsUnlockedKey, true);
        Assert.Equal([2, 4, 8, 16, 32], Enumerable.Repeat(AdKind.Interstitial, 5).Select(SecondsToRetry).ToList());
        // Both kinds share one count of failures: five interstitial ones have doubled the wait
        // from 2 to 32, so the first rewarded one waits 64. The second shows that 64 is the
        // ceiling.
        Assert.Equal((64, 64), (SecondsToRetry(AdKind.Rewarded), SecondsToRetry(AdKind.Rewarded)));
        // A success of one kind also resets the wait of the other, from 64 back to 2.
        Ads.Hear(new(AdKind.Interstitial, AdStep.Loaded));
        Assert.Equal(2, SecondsToRetry(AdKind.Rewarded));
    }

    [Fact]
    public void AnAdvertThatFailsToShowIsTriedAgainOnceLoaded()
    {
        The.InterstitialAds.MakeInterstitialDue();
        Assert.True(Adverts.Loading.Any);
        Player.Wait(5);
        Assert.Empty(far.Shows);
        foreach (var tries in (int[])[1, 2])
        {
            // The advert stays due after a failed show, so each Loaded leads to one more Show,
            // without another call of MakeInterstitialDue. The banner makes room for each try and
            // is back as soon as the failure is heard.
            Ads.Hear(new(AdKind.Interstitial, AdStep.Loaded));
            Player.Wait(0.2);
            Assert.Equal((tries, false), (far.Shows.Count, HasBanner));
            Ads.Hear(new(AdKind.Interstitial, AdStep.DisplayFailed));
            Assert.True(HasBanner);
        }
        Assert.Empty(events);
    }

    [Fact]
    public void NothingIsLoadedOrShownUntilConsentAllowsIt()
    {
        var consent = new SlowConsent();
        Services.Consent = consent;
        Player.Wait(1.5);
        The.InterstitialAds.MakeInterstitialDue();
        Player.Wait(5);
        Assert.False(Rewarded.TryShowRewardedAd("Money_RewardedAd"));
        Assert.Equal((0, 0, false), (far.Loads.Count, far.Shows.Count, HasBanner));

        // Nothing is asked for again here. The change of status alone must lead to the load within
        // 1.5 seconds.
        consent.Status = ConsentStatus.Obtained;
        Player.Wait(1.5);
        Assert.Equal([AdKind.Interstitial], far.Loads);
    }

    [Fact]
    public void ReviewModeShowsNothing()
    {
        Game.Store.Set("reviewMode", 1);
        The.InterstitialAds.MakeInterstitialDue();
        Rewarded.ShowRewardedAd("Money_RewardedAd");
        Player.Wait(5);
        // The end is raised although no advert was shown, and no reward comes with it.
        Assert.Equal(["over"], events);
        Assert.Equal((0, 0, false), (far.Loads.Count, far.Shows.Count, HasBanner));
    }
}
