using Xunit;

namespace Tollaven.Tests;

public sealed class AdvertTests : StationTest
{
    readonly List<string> signals = [];

    public AdvertTests()
    {
        RewardedAds.RewardSuccess.Add(() => signals.Add("paid"));
        RewardedAds.RewardHidden.Add(() => signals.Add("over"));
    }

    [Fact]
    public void AdvertPaysOnlyIfWatchedToTheEnd()
    {
        var ads = The.RewardedAds;
        var station = StationSimulationTime.Now;
        Assert.True(ads.TryShowRewardedAd("Get_delivery_quick_with_ad"));
        Player.Wait(2);
        Assert.False(ads.TryShowRewardedAd("Money_RewardedAd")); // one at a time
        Assert.Equal(station, StationSimulationTime.Now, 0.1f); // the station pauses meanwhile
        Player.Tap("Escape");
        Assert.Equal(["over"], signals);

        ads.ShowRewardedAd("Get_delivery_quick_with_ad");
        Player.Wait(21);
        Assert.Equal(["over", "paid"], signals);
        Player.Tap("Escape");
        Assert.Equal(["over", "paid", "over"], signals);
        Assert.False(OnboardingModalScope.AnyModalOpen);

        // The next advert is only available after five minutes.
        Assert.False(ads.IsRewardedVideoAdAvailable());
        Player.Wait(300);
        Assert.True(ads.IsRewardedVideoAdAvailable());
    }

    [Fact]
    public void VipPassPaysFiveTimesADayPerGroup()
    {
        var ads = The.RewardedAds;
        StationVip.Extend(Player.App.Calendar.Utc.AddDays(7));
        for (var i = 0; i < 5; i++)
        {
            ads.ShowRewardedAd(i % 2 == 0 ? "RV_order_Cola" : "RV_order_Chips");
            Player.Wait(0.1);
        }
        Assert.Equal(Enumerable.Repeat<string[]>(["paid", "over"], 5).SelectMany(pair => pair), signals);
        Assert.False(StationVip.Covers("RV_order_Cola"));
        Assert.True(StationVip.Covers("Money_RewardedAd"));
        StationVip.UseFreeShift();
        Assert.Equal(0, StationVip.FreeShiftsLeft);

        Player.App.Calendar.Skip(TimeSpan.FromDays(1));
        Assert.Equal((5, 1), (StationVip.ClaimsLeft("RV_order_Cola"), StationVip.FreeShiftsLeft));
        Player.App.Calendar.Skip(TimeSpan.FromDays(7));
        Assert.False(StationVip.Covers("Get_delivery_quick_with_ad"));
    }
}
