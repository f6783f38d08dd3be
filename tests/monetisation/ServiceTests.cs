using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class ServiceTests : StationTest
{
    readonly List<string> told = [];

    public ServiceTests() => Listen();

    void Listen()
    {
        RewardedAds.RewardSuccess.Add(() => told.Add("paid"));
        RewardedAds.RewardHidden.Add(() => told.Add("over"));
    }

    [Fact]
    public void SpotPaysWhoWatchesItAndNobodyElse()
    {
        var ads = RewardedAds.Instance!;
        var station = StationSimulationTime.Now;
        Assert.True(ads.TryShowRewardedAd("Get_delivery_quick_with_ad"));
        Player.Wait(2);
        Assert.False(ads.TryShowRewardedAd("Money_RewardedAd")); // one at a time
        Assert.Equal(station, StationSimulationTime.Now, 0.1f); // customers wait, too
        Player.Tap("Escape");
        Assert.Equal(["over"], told);

        ads.ShowRewardedAd("Get_delivery_quick_with_ad");
        Player.Wait(21);
        Assert.Equal(["over", "paid"], told);
        Player.Tap("Escape");
        Assert.Equal(["over", "paid", "over"], told);
        Assert.False(OnboardingModalScope.AnyModalOpen);

        // The next one is some minutes away.
        Assert.False(ads.IsRewardedVideoAdAvailable());
        Player.Wait(300);
        Assert.True(ads.IsRewardedVideoAdAvailable());
    }

    [Fact]
    public void VipPassPaysFiveTimesADayInEachGroup()
    {
        var ads = RewardedAds.Instance!;
        StationVip.Extend(Player.App.Calendar.Utc.AddDays(7));
        for (var i = 0; i < 5; i++)
        {
            ads.ShowRewardedAd(i % 2 == 0 ? "RV_order_Cola" : "RV_order_Chips");
            Player.Wait(0.1);
        }
        Assert.Equal(Enumerable.Repeat<string[]>(["paid", "over"], 5).SelectMany(pair => pair), told);
        Assert.False(StationVip.Covers("RV_order_Cola"));
        Assert.True(StationVip.Covers("Money_RewardedAd"));
        StationVip.UseFreeShift();
        Assert.Equal(0, StationVip.FreeShiftsLeft);

        Player.App.Calendar.Skip(TimeSpan.FromDays(1));
        Assert.Equal((5, 1), (StationVip.ClaimsLeft("RV_order_Cola"), StationVip.FreeShiftsLeft));
        Player.App.Calendar.Skip(TimeSpan.FromDays(7));
        Assert.False(StationVip.Covers("Get_delivery_quick_with_ad"));
    }

    [Fact]
    public void ClearedGameBeginsAnewAndARestartedOneGoesOn()
    {
        void Do(string name)
        {
            Debug(name);
            Player.Step();
            Player.WaitForStation();
        }

        double Cash() => The.Cash.currencyAmount;
        var start = Cash();
        Do("Get_100_Dollar");
        Do("Restart_Game");
        Assert.Equal(start + 100, Cash());
        Assert.Single(Services.Reports.Lines, line => line.Contains("Perf:BootSeconds"));

        foreach (var ending in (string[])["", ".bak", ".tmp"])
            File.WriteAllText(Path.Combine(Player.Data, "boxes.json" + ending), "{}");
        Do("Clear_All_Data");
        Assert.Equal(start, Cash());
        Assert.DoesNotContain(Directory.GetFiles(Player.Data),
            file => file.Contains("boxes") || file.EndsWith(".bak") && File.ReadAllText(file).Contains("140"));
    }

    [Fact]
    public void EachStretchOfTheWayAndEachWindowIsReportedOnce()
    {
        int Reports(string what) => Services.Reports.Lines.Count(line => line.Contains(what));
        for (var i = 0; i < 2; i++)
            LogManager.Instance!.SentFunnelEvent(ProgressionStatus.Start, "Day_1");
        Assert.Equal(1, Reports("Start:Day_1"));

        Services.Partner.CollectionAllowed = true;
        VeltrixSession.TryStart(Assert.True);
        var window = Game.Lasting.Add(new Canvas("Hire"));
        OnboardingModalScope.Watch(window, "worker_hire");
        OnboardingModalScope.Watch(window, "worker_hire");
        Assert.Equal("worker_hire", PlayerView.Current);
        window.Active = false;
        window.Destroy();
        Assert.Equal((1, 1), (Reports("popup_shown"), Reports("popup_closed")));
        Assert.Equal("gameplay", PlayerView.Current);
    }
}
