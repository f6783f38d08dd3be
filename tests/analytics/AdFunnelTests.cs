using Xunit;
using static Tollaven.JourneyAnalytics;

namespace Tollaven.Tests;

public sealed class AdFunnelTests : ReportTest
{
    static void ShowInterstitial()
    {
        Game.Store.Set(InterCountKey, Game.Store.Get(InterCountKey, 0) + 1);
        InterstitialShown("interval");
    }

    [Fact]
    public void EachAdvertHasExactlyOneOutcome()
    {
        ShowInterstitial();
        Player.Wait(6);
        InterstitialClosed();
        Player.Wait(61);

        ShowInterstitial();
        InterstitialClosed();
        Player.Wait(1);
        Player.Tap("W");
        ShowInterstitial();
        InterstitialClosed();
        BeAway(600);
        Assert.Equal("Inter:After:01:idle Inter:After:02:play Inter:After:03:left", Names("Inter:After"));
        Assert.Equal("Inter:Close:01:lt15s", ReportsOf("Inter:Close")[0].Name);
        Assert.Equal(61, ReportsOf("Inter:Show:02")[0].Value!.Value, 0.1);
        Assert.Equal(("Session:Ads:i2_3:r0", "Session:EndAfterAd:lt30s:inter"), (Names("Session:Ads"), Names("Session:End")));
        Player.Wait(1.1);
        Assert.Contains("dimension02=fs2_3", ReportsOf(Report.Attribute).Select(DataOf));

        ShowInterstitial();
        Player.Step();
        Restart(Player.Kill);
        Assert.Equal("Inter:Lost:04:during", Names("Inter:"));
        Assert.Equal(4, ReportsOf("Complete:Interstitial_").Count);
        Restart(Player.Kill);
        Assert.Equal("", Names("Inter:") + Names("Complete:"));
    }

    [Theory]
    [InlineData(1, "Rv:Show:Cash_x2:01 Rv:Complete:Cash_x2:01")]
    [InlineData(3, "Rv:Show:Cash_x2:01 Rv:Abandon:Cash_x2:01 Rv:Complete:Cash_x2:01")]
    public void ARewardMayArriveShortlyAfterTheAdvertWasClosed(double late, string reports)
    {
        RewardedShown("Cash x2");
        InterstitialClosed(); // does nothing, because the open advert is a rewarded one
        RewardedClosed();
        Player.Wait(late);
        RewardedGranted("Cash x2");
        Assert.Equal(reports, Names("Rv:") + Names("Inter:"));
        Assert.Equal("placement=Cash x2 seq=1", DataOf(Assert.Single(ReportsOf("rv_complete"))));
    }

    [Fact]
    public void ADelayIsReportedWithItsMainReason()
    {
        // Simulates waiting without running frames: each call adds the length of the current frame again.
        static void Due(double seconds, string? reason)
        {
            for (var passed = 0.0; passed < seconds; passed += Game.App.Real.Delta)
                InterstitialPacing(due: true, showing: false, reason);
        }

        Due(3, "menu");
        ShowInterstitial();
        Due(9, null);
        Due(1, "casino");
        Due(2, "menu");
        ShowInterstitial();
        Assert.Equal("Inter:Wait:none Inter:Wait:menu", Names("Inter:Wait"));

        Due(0.5, "menu");
        InterstitialPacing(due: false, showing: false, null);
        Due(2, "service");
        InterstitialPacing(due: false, showing: true, null);
        Assert.Equal("", Names("Inter:Missed"));
        InterstitialPacing(due: false, showing: false, null);
        Assert.Equal("Inter:Missed:service", Names("Inter:Missed"));

        InterstitialLoadFailed("no fill");
        InterstitialLoadFailed("no fill");
        Assert.Equal("Inter:LoadFail:no_fill", Names("Inter:LoadFail"));
    }
}
