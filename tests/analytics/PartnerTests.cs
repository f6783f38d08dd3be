using Tollaven.Engine;
using Xunit;
using static Tollaven.VeltrixTracking;

namespace Tollaven.Tests;

public sealed class PartnerTests : ReportTest
{
    public PartnerTests() : base("partner = Veltrix") => NewSession();

    static void NewSession()
    {
        Services.Partner.CollectionAllowed = false;
        Services.Partner.CollectionAllowed = true;
        VeltrixSession.TryStart(Assert.True);
    }

    /// <summary>Runs an action and returns the events that the partner gets from it, without attributes.</summary>
    string[] EventsFrom(Action action)
    {
        Heard.Clear();
        action();
        var events = Heard.Where(each => each is { Channel: "partner", Name: not Report.Attribute });
        return [.. events.Select(each => $"{each.Name} {DataOf(each)}")];
    }

    [Fact]
    public void AnEndIsOnlyReportedInTheSessionOfItsBeginning()
    {
        Assert.Contains("balance_energy=20", ReportsOf(Report.Attribute).Select(DataOf));
        var round = new CasinoRoundTracking();
        round.Begin("roulette", 100);
        PopupShown("tasks");
        AdShowRequested("rewarded");
        Assert.Equal("rewarded_ad", PlayerView.Current);

        Services.Partner.CollectionAllowed = false;
        Heard.Clear();
        The.Cash.IncreaseCurrencyAndSave(5, "cleaning", showUI: false);
        VeltrixSession.TryStart(Assert.False);
        Player.Wait(21);
        Assert.DoesNotContain(Heard, report => report.Channel == "partner");

        Assert.Contains("ad_revenue outcome=unconverted type=rewarded network=house amount=0 currency=USD reason=app_closed",
            EventsFrom(NewSession));
        Assert.Contains("balance_energy=20", ReportsOf(Report.Attribute).Select(DataOf));
        Assert.Empty(EventsFrom(() => PopupClosed("tasks")));
        Assert.DoesNotContain(EventsFrom(() => round.Finish("completed", 17)), line => line.StartsWith("gambling_round_finished"));
    }

    [Fact]
    public void ARoundIsReportedFromItsBetToItsResult()
    {
        var round = new CasinoRoundTracking();
        Assert.Equal("gambling_round_started bet_currency=chips bet_amount=50 game_type=blackjack machine=blackjack",
            EventsFrom(() => round.Begin("blackjack", 50))[^1]);
        round.AddRefund(50);
        Assert.Equal("gambling_round_finished result=draw bet_currency=chips bet_amount=50 return_currency=coins return_amount=0 " +
            "refund_currency=chips refund_amount=50 hand_results=push game_type=blackjack machine=blackjack",
            EventsFrom(() => round.Finish("completed", "push"))[^1]);
        Assert.Empty(EventsFrom(() => round.Finish("interrupted")));

        round.Begin("roulette", 100);
        round.AddWin(300);
        round.Finish("completed", 17);
        Assert.Equal(30, Assert.Single(ReportsOf("casino_round_completed:roulette:17")).Value);
    }

    [Fact]
    public void DaysLessonsAndBusinessesAreReportedUnderThePartnersNames()
    {
        The.Cash.IncreaseCurrencyAndSave(125.5f, showUI: false, showInDayStatistics: true);
        The.Day.DebugSetHour(22);
        Assert.True(Player.Until(() => The.Day.dayPart == DayNightCycle.DayParts.End, 5));
        ProgressionArea.SendAllHome();
        Player.Wait(2);
        Assert.Equal(["game_level_finished level=1 score=125.5", "game_level_succeeded level=1 trigger=time_survived score=125.5"],
            EventsFrom(Player.SleepOneNight).Where(line => line.Contains("level=1")));
        Assert.Empty(EventsFrom(() => Progression("Day_1", started: false)));
        Assert.Equal("game_level_finished level=4", EventsFrom(() => Progression("Day_4", started: false))[0]);
        Assert.Equal(["tutorial_step_started step=casino_Invitation"],
            EventsFrom(() => Progression("CasinoIntro_Invitation", started: true)));
        Assert.Empty(EventsFrom(() => Progression("CasinoIntro_Complete", started: true)));
        Assert.Equal(
        [
            "virtual_currency_spent currency=coins amount=500 purchase=expansion_car_wash",
            "upgrade_gained type=expansion_car_wash amount=1 trigger=spent_currency",
            "checkpoint_reached type=expansion_car_wash",
        ], EventsFrom(() => JourneyAnalytics.Flow("Money", -500, "expansion_car_wash")));
    }

    [Fact]
    public void OnlyAnOfferThatWasNotTakenCountsAsDeclined()
    {
        JourneyAnalytics.RewardedOffer("NewDay_Reward_x2");
        JourneyAnalytics.RewardedCompleted("NewDay_Reward_x2");
        Assert.Equal(["rewarded_offer_hidden trigger=NewDay_Reward_x2 reason=reward_collected"],
            EventsFrom(() => RewardedOfferHidden("NewDay_Reward_x2", "user_closed")));

        // If the player gains two levels at once, the same window shows two offers.
        Heard.Clear();
        The.Stars.IncreaseExp(The.Stars.ExpToNextLevel, showUI: false);
        The.Stars.IncreaseExp(The.Stars.ExpToNextLevel, showUI: false);
        Assert.True(Player.Until(() => Window == "level_up_reward", 10));
        for (var i = 0; i < 2; i++)
        {
            Player.Wait(1);
            Player.Tap("Escape");
        }
        Player.Wait(1);
        Assert.Equal(2, ReportsOf("RvOffer:Shown:Star_level_upgrade_x2").Count);
        Assert.Equal(2, ReportsOf("ad_revenue").Count(report => DataOf(report).Contains("reason=rewarded_declined")));
    }

    [Fact]
    public void AFailingPartnerIsLoggedOnceAndDoesNotDisturbTheGame()
    {
        Services.Partner = new FailingPartner();
        PopupShown("tasks");
        Set("pot_size", 5);
        The.Cash.IncreaseCurrencyAndSave(5, "cleaning", showUI: false);
        Assert.Equal(45, The.Cash.currencyAmount);
        Assert.Single(Player.App.Log.Lines, line => line.Text == "[Veltrix] Tracking skipped an event: IOException");
    }

    [Fact]
    public void RepeatedReportsAllocateNoMemory()
    {
        static void Frame()
        {
            ButtonVisible("shop", "harbour", true);
            BannerVisible(true);
            JourneyAnalytics.InterstitialPacing(due: true, showing: false, "menu");
            JourneyAnalytics.WorkerJob("Worker_Cashier");
            CasinoReports.PotSize(JourneyAnalytics.Stage.Length);
        }

        Frame();
        Frame();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            Frame();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void ReportsAllocateNoMemoryWhileNothingHappens()
    {
        long Garbage(bool withServices)
        {
            The.Milestones.Node.Active = withServices;
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var frame = 0; frame < 120; frame++)
                Player.Step();
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }

        Funnel(ProgressionStatus.Start, "Onboarding_Pump");
        Player.App.Game.Paused = true;
        // One good try is enough, because the time played is saved every ten seconds. The tries alternate, because the runtime optimises
        // code in the meantime.
        var tries = Enumerable.Range(0, 5).Select(_ => (Without: Garbage(false), With: Garbage(true))).ToList();
        Assert.Contains(tries, each => each.With <= each.Without);
    }

    [Fact]
    public void EachStepAndEachWindowIsReportedOnce()
    {
        Funnel(ProgressionStatus.Start, "Day_5");
        Funnel(ProgressionStatus.Start, "Day_5");
        Assert.Single(ReportsOf("Start:Day_5"));

        var window = Game.Lasting.Add(new Canvas("Hire"));
        OnboardingModalScope.Watch(window, "worker_hire");
        OnboardingModalScope.Watch(window, "worker_hire");
        Assert.Equal("worker_hire", PlayerView.Current);
        window.Active = false;
        window.Destroy();
        Assert.Equal((1, 1), (ReportsOf("popup_shown").Count, ReportsOf("popup_closed").Count));
        Assert.Equal("gameplay", PlayerView.Current);
    }
}
