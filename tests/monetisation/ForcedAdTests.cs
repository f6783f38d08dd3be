/*
 * Checks when forced full-screen adverts come, what holds them back, and when the banner is
 * visible. A test either lets the game's own interval run or calls MakeInterstitialDue, then
 * measures simulated time with SecondsToAdvert. CloseAdvert brings the player back to the station,
 * so that the next measurement starts without a window. Shown reads the stored count of adverts,
 * and Reports counts the report lines that contain a text.
 */
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class ForcedAdTests() : StoreTest("forced_ads = on")
{
    static bool HasBanner => The.BannerAds.IsBannerVisible;
    static int Shown => Game.Store.Get(JourneyAnalytics.InterCountKey, 0);
    static int Reports(string what) => Services.Reports.Lines.Count(line => line.Contains(what));

    /// <summary>Seconds until the next advert shows, up to the given limit.</summary>
    double SecondsToAdvert(double most)
    {
        // If no advert comes, the result is about the limit itself. That is why tests compare it
        // with the limit to show that nothing was shown, as with 30 on the first day.
        var start = Player.App.Real.Now;
        Player.Until(() => Adverts.Fullscreen.Any, most);
        return Player.App.Real.Now - start;
    }

    /// <summary>Closes the advert and the offer that follows it.</summary>
    void CloseAdvert()
    {
        // The first Escape closes the advert and the second one the offer, which needs a moment to
        // open. Tests that measure from the closing have to allow for these 0.7 seconds.
        Player.Tap("Escape");
        Player.Wait(0.7);
        Player.Tap("Escape");
        Assert.Equal("", Window);
    }

    [Fact]
    public void TheFirstAdvertComesOnDayTwoAndTheNextOneAfterAnInterval()
    {
        using var day = The.Day.HoldTimer();
        Assert.Equal(30, SecondsToAdvert(30), 0.1);
        The.Day.day = 2;
        // 15 seconds until the advert is due, and 3 more in which the player has to be free.
        Assert.Equal(15 + 3, SecondsToAdvert(30), 0.2);
        Assert.Equal(("house_advert", 1, false), (Window, Shown, HasBanner));
        Assert.Equal(1, Reports("Inter:Show:01"));
        AssertReadsWell();

        // The advert closes by itself, and an offer follows.
        Assert.True(Player.Until(() => !Adverts.Fullscreen.Any, 5.2));
        Player.Wait(1);
        Assert.Equal("limited_offer", Window);
        Player.Tap("Escape");
        Assert.True(HasBanner);
        // The interval of 120 seconds counts from the closing of the advert, and 1 of them was
        // spent waiting for the offer.
        Assert.Equal(120 - 1, SecondsToAdvert(130), 0.3);
    }

    [Fact]
    public void AnAdvertWaitsUntilThePlayerHasBeenFreeForThreeSeconds()
    {
        using var day = The.Day.HoldTimer();
        (string Reason, Func<IDisposable> Begin)[] occupations =
        [
            ("service", () => The.Player.playerScript.Occupy(SimulationPlayer.States.InServicePoint)),
            ("menu", () => Between(() => Player.Tap("P"), () => Player.Tap("Escape"))),
            ("unfocused", () => Between(() => Player.App.SetFocus(focus: false), () => Player.App.SetFocus(focus: true))),
            ("system", () => Between(() => Purchases.Buy("cash_450"), () => Player.Tap("Escape"))),
            ("casino", () => Between(() => Travel(exit: false), () => Travel(exit: true))),
        ];
        foreach (var (reason, begin) in occupations)
        {
            using (begin())
            {
                The.InterstitialAds.MakeInterstitialDue();
                // 8 is the limit, so nothing was shown while the player was busy. Afterwards it
                // takes about 3 seconds and not 0: the time of being free starts when the
                // occupation ends, not when the advert became due.
                Assert.Equal(8, SecondsToAdvert(8), 0.1);
            }
            Assert.True(SecondsToAdvert(8) is > 2.7 and < 3.3, $"after {reason}, with \"{Window}\" open");
            // The wait lasted 8 seconds but is reported once, not in each frame.
            Assert.Equal(1, Reports("Inter:Wait:" + reason));
            CloseAdvert();
        }

        void Travel(bool exit)
        {
            CasinoSceneTravel.Travel(exit);
            // The journey takes time in both directions. Without this wait, the measurement would
            // begin while the player is still travelling.
            Assert.True(Player.Until(() => !PlayerVisit.IsTravelling, 60));
        }
    }

    /// <summary>
    /// Runs the beginning at once and leaves the end to the disposal, so that a pair of actions
    /// fits into a using block.
    /// </summary>
    static Hold Between(Action begin, Action end)
    {
        begin();
        return new(end);
    }

    [Theory]
    [InlineData(10, 2, 110)] // skipped long before the next forced one, which comes as planned
    [InlineData(70, 2, 120)] // skipped shortly before the next forced one
    [InlineData(10, 21, 141)] // watched to the end
    public void ARewardedAdvertDelaysTheNextForcedOne(double after, double watched, double next)
    {
        using var day = The.Day.HoldTimer();
        The.InterstitialAds.MakeInterstitialDue();
        SecondsToAdvert(5);
        CloseAdvert();
        // CloseAdvert has already used 0.7 seconds of this time.
        Player.Wait(after - 0.7);
        Assert.True(The.RewardedAds.TryShowRewardedAd("Money_RewardedAd"));
        Player.Wait(watched);
        Player.Tap("Escape");
        Assert.Equal(next - watched, SecondsToAdvert(150), 0.5);
    }

    [Fact]
    public void ThereAreNoForcedAdvertsWhileThePassIsActive()
    {
        using var day = The.Day.HoldTimer();
        Assert.True(HasBanner);
        StationVip.Extend(Player.App.Calendar.Utc.AddDays(1));
        StationVip.ClaimGift();
        Assert.False(HasBanner);
        The.InterstitialAds.MakeInterstitialDue();
        Player.Wait(20);
        Assert.Equal((0, 1), (Shown, Reports("Inter:Due:no_ads")));

        // The pass lasted one day, so two days later it has run out. The advert then comes without
        // another call of MakeInterstitialDue.
        Player.App.Calendar.Skip(TimeSpan.FromDays(2));
        Assert.InRange(SecondsToAdvert(10), 0, 2);
        CloseAdvert();
        Assert.True(HasBanner);
    }

    [Fact]
    public void TheBannerNeedsACasinoVisitAndIsHiddenWhileAnybodyHoldsIt()
    {
        Game.Store.Set(ForcedAds.CasinoExitAdsUnlockedKey, false);
        Game.Store.Save();
        Player.LosePower();
        Assert.False(HasBanner);
        Deeds.Tell(new CasinoExited());
        Player.Step();
        Assert.True(HasBanner);

        // Two parties hide the banner here: this hold and the window opened with Tab. If the
        // second Dispose released anything, it would undo the hiding by the window, and the banner
        // would be back too early.
        var held = Adverts.BannerHidden.Take();
        Tap("Tab");
        held.Dispose();
        held.Dispose(); // a second call does nothing
        Assert.False(HasBanner);
        Tap("Escape");
        Assert.True(HasBanner);
        Buy(StationProductCatalog.RemoveAdsProductId);
        Assert.False(HasBanner);
    }

    [Fact]
    public void ARestoredWindowOnlyShowsAnAdvertIfThePlayerWasFree()
    {
        string AfterMinimising()
        {
            // The order in which focus and pause change when a window is minimised and restored:
            // focus goes first and comes back last.
            foreach (var (focus, paused) in ((bool, bool)[])[(false, false), (false, true), (false, false), (true, false)])
            {
                Player.App.SetFocus(focus, paused);
                Player.Wait(paused ? 5 : 0.2);
            }
            return Window;
        }

        Tap("P");
        Player.Wait(4);
        Assert.Equal("settings", AfterMinimising());
        Tap("Escape");
        // The player has only just left the settings, so the 4 seconds spent there don't count as
        // free time. After 3 seconds without a window, the same steps do bring an advert.
        Assert.Equal("", AfterMinimising());
        Player.Wait(3);
        Assert.Equal("house_advert", AfterMinimising());
        Tap("Escape");
        // This advert is followed by no offer and doesn't add to the stored count.
        Assert.Equal(("", 0), (Window, Shown));

        ForcedAds.SetForcedAds(false);
        Player.Wait(4);
        Assert.Equal("", AfterMinimising());
    }

    [Fact]
    public void WithoutSettingsThereAreNoForcedAdverts()
    {
        Player.UseSettings();
        Player.LosePower().Wait(1);
        // On day two an advert would come after 18 seconds if the setting were on, so 30 without
        // one are enough to tell.
        The.Day.day = 2;
        Assert.Equal(30, SecondsToAdvert(30), 0.1);
        Assert.Equal(("", false), (Window, HasBanner));
        Assert.Equal(0, Reports("Inter:"));
    }
}
