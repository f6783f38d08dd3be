using System.Text.Json;
using Tollaven.Engine;
using Xunit;
using static Tollaven.ProgressionStatus;

namespace Tollaven.Tests;

public sealed class JourneyTests : ReportTest
{
    [Fact]
    public void MoneyAndJobsAreSummedUpForAMinute()
    {
        JourneyAnalytics.Flow("Money", -5, "");
        JourneyAnalytics.Flow("Money", -3, null);
        JourneyAnalytics.Flow("Money", float.NaN, "gameplay");
        JourneyAnalytics.Flow("Money", 2, "cleaning");
        JourneyAnalytics.WorkerJob("Worker_Cashier");
        JourneyAnalytics.WorkerJob("Worker_Cashier");
        Assert.Empty(Heard);

        Player.Wait(60);
        Assert.Equal(8, Assert.Single(ReportsOf("Sink:Money:Other:gameplay")).Value);
        Assert.Equal(2, Assert.Single(ReportsOf("Source:Money:Sale:cleaning")).Value);
        Assert.Equal(2, Assert.Single(ReportsOf("Worker:Jobs:Worker_Cashier")).Value);
        Assert.Equal(The.Cash.currencyAmount, Assert.Single(ReportsOf("Playtime:m001:")).Value);
        Assert.Equal(60, Assert.Single(ReportsOf("Perf:Fps:")).Value!.Value, 0.1);
    }

    [Fact]
    public void AStepGoesOnAfterACrashAndIsReportedAsStuckOnce()
    {
        Funnel(Start, "Onboarding_Walk");
        Player.Wait(30);
        Restart(Player.Quit);
        Assert.Equal(("Back:lt1m:Walk", ""), (Names("Back"), Names("Health")));
        Funnel(Start, "Onboarding_Walk");
        Assert.Equal(("Walk", "t1_controls", ""), (JourneyAnalytics.Stage, JourneyAnalytics.Phase, Names("Start")));
        Player.Wait(30);
        Assert.Equal("Stuck:Walk:s060", Names("Stuck"));

        Restart(Player.Kill);
        Assert.Equal("Health:UncleanEnd:Walk", Names("Health"));
        Funnel(Start, "Onboarding_Walk");
        Player.Wait(2);
        Funnel(Complete, "Onboarding_Walk");
        Funnel(Complete, "Onboarding_Walk");
        Assert.InRange(Assert.Single(ReportsOf("Complete:Onboarding_Walk")).Value!.Value, 66, 75);
        Assert.Equal("", Names("Stuck") + Names("Playtime") + Names("Device"));
    }

    [Fact]
    public void ThePhaseFollowsLessonsStoryAndDays()
    {
        Assert.Equal("day1", JourneyAnalytics.Phase); // the test skips the lessons, so their end was never reported
        Game.Store.Delete(SimulationOnboarding.SaveKey);
        CasinoIntro.State = CasinoIntro.StoryState.Unavailable;
        (ProgressionStatus Status, string Name, string Stage, string Phase)[] way =
        [
            (Start, "Onboarding_FuelCar_Nozzle", "FuelCar_Nozzle", "t5_fuelcar"),
            (Complete, "Onboarding_FuelCar_Nozzle", "boot", "boot"),
            (Complete, "Onboarding", "pre_casino", "pre_casino"),
            (Start, "CasinoIntro_Visit", "Casino_Visit", "casino_intro"),
            (Start, "Onboarding_Pump", "Pump", "casino_intro"),
            (Complete, "CasinoIntro_Visit", "Pump", "pre_casino"),
            (Complete, "CasinoIntro_Complete", "Pump", "day1"),
            (Fail, "Onboarding_Pump", "day1", "day1"),
            (Start, "Day_5", "day4_5", "day4_5"),
            (Start, "Day_11", "day11_plus", "day11_plus"),
        ];
        foreach (var (status, name, stage, phase) in way)
        {
            Funnel(status, name);
            Assert.Equal((stage, phase), (JourneyAnalytics.Stage, JourneyAnalytics.Phase));
        }
        Player.Wait(1.1);
        Assert.Equal("dimension03=day11_plus", DataOf(ReportsOf(Report.Attribute)[^1]));

        Heard.Clear();
        foreach (var name in (string[])["Day_5", "Day_6", "Day_16", "Level_008", "Level_009", "Level_021"])
            Funnel(Complete, name);
        Assert.Equal("TimeTo:Day_5 TimeTo:Level_008", Names("TimeTo"));
        Assert.Equal("Economy:CashAtDayEnd:D05 Economy:CashAtDayEnd:D06 Economy:CashAtLevel:L08 Economy:CashAtLevel:L09", Names("Economy"));
        Assert.Null(ReportsOf("Complete:Day_6")[0].Value); // its beginning was never reported
    }

    [Fact]
    public void TheSameToastIsReportedOnceInTenSeconds()
    {
        JourneyAnalytics.Notice("Warning", "You need $12 more");
        JourneyAnalytics.Notice("Warning", "You need $7 more");
        Player.Wait(10.1);
        JourneyAnalytics.Notice("Info", "You need $3 more");
        Assert.Equal("Notice:Warning:you_need_more Notice:Info:you_need_more", Names("Notice"));
    }

    [Fact]
    public void AnAbsenceIsReportedOnceAndDoesNotCountAsPlaytime()
    {
        var calendar = Player.App.Calendar;
        calendar.Skip(TimeSpan.FromHours(12) - calendar.Local.TimeOfDay); // starts at noon, so that a few minutes never reach the next day
        BeAway(299);
        Assert.Equal(("Exit:day1:free", "Back:lt10m:day1", ""), (Names("Exit"), Names("Back"), Names("Session:Ads")));
        BeAway(24 * 3600);
        BeAway(10);
        Assert.Equal(("Session:Ads:i0:r0", "LocalDay:d01"), (Names("Session:Ads"), Names("LocalDay")));

        var played = JourneyAnalytics.Playtime;
        Player.App.SetFocus(focus: false);
        Player.Wait(5);
        Assert.Equal(played, JourneyAnalytics.Playtime);
    }

    [Fact]
    public void ALateOrFailingServiceDoesNotDisturbTheGame()
    {
        var events = Services.Events;
        Services.Events = new UnreliableSink(events) { IsReady = false };
        Funnel(Start, "Day_7");
        Services.Events = new UnreliableSink(events) { Throws = true };
        JourneyAnalytics.WrongNozzle();
        JourneyAnalytics.EndDayShown(1);
        Assert.Single(Player.App.Log.Lines, line => line.Text == "Journey analytics stopped an event: Not now.");

        Services.Events = events;
        Funnel(Start, "Day_7");
        Assert.Equal("Start:Day_7", Names("Start"));
    }

    [Fact]
    public void TheFileContainsWholeLinesAndStaysSmall()
    {
        Game.Lasting.Add(new Node("File")).Add(new EventFile(Services.Reports, mostBytes: 2000));
        for (var i = 0; i < 100; i++)
        {
            Services.Cloud.Send("odd \"name\"\n", VeltrixTracking.Data("number", i, "none", float.NaN, "yes", true));
            Player.Step();
        }
        var files = Directory.GetFiles(Player.Data, "events*");
        Assert.Equal(2, files.Length);
        Assert.All(files, file => Assert.InRange(new FileInfo(file).Length, 1, 2000));
        var last = JsonDocument.Parse(File.ReadLines(Path.Combine(Player.Data, EventFile.Name)).Last()).RootElement;
        Assert.Equal("odd \"name\"\n", last.GetProperty("name").GetString());
        Assert.Equal(99, last.GetProperty("data").GetProperty("number").GetInt32());
    }
}
