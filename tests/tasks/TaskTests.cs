using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using static Tollaven.GameTaskTypes.TaskType;

namespace Tollaven.Tests;

public sealed class TaskTests : StationTest
{
    static IReadOnlyList<GameTaskData> Day => The.Tasks.dailyTasks.Tasks;
    static IReadOnlyList<GameTaskData> Week => The.Tasks.weeklyTasks.Tasks;
    static IReadOnlyList<GameTaskData> Casino => The.Tasks.achievements.Tasks;
    static (int Stars, double Energy, double Chips) Gifts => (The.Stars.exp, The.Energy.currencyAmount, The.Chips.currencyAmount);

    public TaskTests() => Player.Wait(0.1);

    void Pass(double hours)
    {
        Player.App.Calendar.Skip(TimeSpan.FromHours(hours));
        Player.Wait(1.1);
    }

    [Fact]
    public void CasinoTasksAlwaysCountButStationTasksOnlyAfterTheStory()
    {
        static void Play()
        {
            StationTaskProgress.RecordIncome(250.125f);
            StationTaskProgress.RecordDailyVisit();
            var round = new CasinoTaskRound();
            round.Begin(CasinoTaskRound.Game.Slot);
            round.RecordPayout(5);
            round.RecordPayout(7);
            round.End();
            round.RecordPayout(9);
        }
        Player.App.Store.Clear();
        new OnboardingArea().SkipLessons(Player.App.Store);
        Player.App.Store.Save();
        Player.LosePower();
        var (earn, earnMore, visit, win) = (Day[2], Week[2], Week[3], Casino[1]);

        Play();
        Pass(30);
        Assert.Equal((0, 0, 1), (earn.currentAmount, visit.currentAmount, win.currentAmount));
        Assert.DoesNotContain("Fill 12 vehicles", Player.Texts());

        Player.App.Store.Set(CasinoIntro.StateKey, (int)CasinoIntro.StoryState.Complete);
        Play();
        Assert.Equal("$250.13/$400.00", earn.ProgressText);
        Play();
        Player.Step();
        Assert.Equal((40000, 50026, 1), (earn.currentAmount, earnMore.currentAmount, visit.currentAmount));
        Assert.Contains("Fill 12 vehicles", Player.Texts());
    }

    [Fact]
    public void TheHudShowsTheProgressOfTheNextTask()
    {
        Assert.Contains("0 / 12", Player.Texts());
        Assert.True(new Shopkeeper(Player).WorkUntil(
            () => Day.Take(3).All(task => task.currentAmount > 0) && !OnboardingModalScope.AnyModalOpen, 200));
        Player.Wait(0.1);
        Assert.Contains($"{Day[0].currentAmount} / 12", Player.Texts());
        Assert.Equal(Day[0].currentAmount, Week[0].currentAmount);
    }

    [Theory]
    [InlineData(RestockShelf, 60, "1", 5, 0, 0)]
    [InlineData(EnterGame, 2, "2", 0, 15, 0)]
    [InlineData(CasinoBlackjackWin, 9, "3", 0, 0, 75)]
    public void AClaimIsPaidExactlyOnceDespiteAPowerCut(
        GameTaskTypes.TaskType kind, int done, string tab, int stars, int energy, int chips)
    {
        var before = Gifts;
        StationTaskProgress.Record(kind, done);
        Player.Tap("T");
        Player.Tap(tab);
        Player.Tap("E");
        Player.Tap("E");
        Player.LosePower();

        var (set, task) = The.Tasks.Sets.SelectMany(set => set.Tasks.Select(task => (set, task))).Single(each => each.task.isClaimed);
        Assert.Equal(kind, task.taskType);
        Assert.False(set.Claim(task));
        Assert.Equal((before.Stars + stars, before.Energy + energy, before.Chips + chips), Gifts);
    }

    [Fact]
    public void EachSetIsRenewedAfterItsOwnPeriod()
    {
        StationTaskProgress.Record(FillVehicle, 12);
        StationTaskProgress.Record(CasinoSlotSpin, 5);
        The.Tasks.dailyTasks.Claim(Day[0]);
        Pass(23);
        Assert.True(Day[0].isClaimed);

        // A claim that comes a moment too late pays nothing, because the next day has already begun.
        var (late, chips) = (Casino[0], Gifts.Chips);
        Player.App.Calendar.Skip(TimeSpan.FromHours(1));
        Assert.False(The.Tasks.achievements.Claim(late));
        Player.Wait(1.1);
        Player.LosePower();
        Assert.Equal(("0 / 25", false, "12 / 200"), (Day[0].ProgressText, Day[0].isClaimed, Week[0].ProgressText));
        Assert.Equal((0, chips), (Casino[0].currentAmount, Gifts.Chips));

        // However long the player stays away, one period passes, and the visit counts for the new week.
        Player.Quit();
        Player.App.Calendar.Skip(TimeSpan.FromDays(30));
        Player.ComeBack();
        Player.WaitForStation();
        Assert.Equal(("0 / 30", "0 / 400", "1 / 4"), (Day[0].ProgressText, Week[0].ProgressText, Week[3].ProgressText));

        for (var day = 0; day < 6; day++)
            Pass(24);
        Assert.Equal(TaskTable.Days[^1], Day);
    }

    [Fact]
    public void EachDayCountsAsAVisitEvenIfTheGameStaysOpen()
    {
        Assert.Equal("1 / 3", Week[3].ProgressText);
        Pass(24);
        Player.Wait(5);
        Assert.Equal("2 / 3", Week[3].ProgressText);
    }

    /// <summary>The player takes the pass's gift and uses up its claims while the computer's clock is ten years ahead.</summary>
    [Fact]
    public void AClockThatWasAheadDoesntBlockTasksOrTheVipPass()
    {
        var years = TimeSpan.FromDays(3650);
        Player.App.Calendar.Skip(years);
        StationVip.Extend(Player.App.Calendar.Utc.AddDays(7));
        Player.Wait(1.5);
        StationVip.ClaimGift();
        StationVip.UseFreeShift();
        while (StationVip.TryUse(StationVip.MoneyCaseKey)) { }
        Assert.Equal((false, 0, 0), (StationVip.GiftWaiting, StationVip.FreeShiftsLeft, StationVip.ClaimsLeft(StationVip.MoneyCaseKey)));

        Player.App.Calendar.Skip(-years);
        Player.Wait(1.5);
        Assert.All(The.Tasks.Sets, set => Assert.InRange(set.remainingTime!.Value, default, set.Length));
        Assert.Equal((true, 1, 5), (StationVip.GiftWaiting, StationVip.FreeShiftsLeft, StationVip.ClaimsLeft(StationVip.MoneyCaseKey)));
    }

    [Fact]
    public void AClaimAndANewPeriodAreOneWriteEach()
    {
        var writes = 0;
        void Count() => writes++;
        StationTaskProgress.Record(FillVehicle, 200);
        AtomicSaveFile.Written.Add(Count);
        The.Tasks.weeklyTasks.Claim(Week[0]);
        var writesOfClaim = writes;
        Player.App.Calendar.Skip(TimeSpan.FromDays(7));
        The.Tasks.weeklyTasks.UpdateRemainingTime();
        AtomicSaveFile.Written.Remove(Count);
        Assert.Equal((1, 2, false), (writesOfClaim, writes, Player.App.Store.HasUnsavedChanges));
    }

    [Fact]
    public void TheHiringTaskCompletesWhenNobodyIsLeftToHire()
    {
        var workers = ActiveSet<Worker>.Snapshot([]);
        workers.Skip(1).ToList().ForEach(worker => worker.WorkerIAPBought(countHire: false));
        Pass(24);
        Assert.Equal((HireWorker, false), (Day[4].taskType, Day[4].IsComplete));
        workers[0].WorkerIAPBought(countHire: false);
        Pass(0);
        Assert.True(Day[4].IsReady);
    }

    [Fact]
    public void HudAndWindowShowTheCasinosTasksInTheCasino()
    {
        Player.Travel(exit: false);
        Player.Wait(0.5);
        Assert.Contains("Spin the slots 5 times", Player.Texts());
        Player.Tap("T");
        Player.Wait(0.5);
        Assert.Contains("CASINO TASKS", Player.Texts());
    }

    [Fact]
    public void ADamagedSaveGivesNothingAway()
    {
        var store = Player.App.Store;
        store.Set("CurrentDayCountDailyTasks", -4);
        store.Set("DailyTasks_Expires", "soon");
        store.Set("DailyTasks_0_CurrentAmount", 3);
        store.Set("DailyTasks_0_Claimed", true);
        store.Set("DailyTasks_1_CurrentAmount", -8);
        store.Save();
        Player.LosePower();
        Assert.Equal(("3 / 12", false, "0 / 60"), (Day[0].ProgressText, Day[0].isClaimed, Day[1].ProgressText));
        Assert.Equal(24, The.Tasks.dailyTasks.remainingTime!.Value.TotalHours, 0.1);
    }

    [Fact]
    public void FinishedTasksMoveUpAndClaimedOnesDownAndTheHelperCheers()
    {
        StationTaskProgress.Record(PlaceStationFurniture, 2);
        StationTaskProgress.Record(FillVehicle, 12);
        Player.Tap("Escape");
        Player.ClickOn("Tasks");
        Player.Wait(2);
        var rows = Station.Below().OfType<TaskList>().Single(list => list.IsActive);
        IEnumerable<GameTaskTypes.TaskType> Order() => rows.Below().OfType<GameTasksUI>().Select(row => row.taskData.taskType);
        var speech = Station.Below().OfType<TaskHelper>().Single().Below().OfType<TypedLabel>().Single();
        Assert.Equal([FillVehicle, PlaceStationFurniture, RestockShelf, CashRegister], Order());
        Assert.Contains("reward", speech.Text);
        Assert.False(speech.IsTyping);

        Player.Click(rows.Below().OfType<StationButton>().First().OnScreen.Centre);
        Assert.Equal([PlaceStationFurniture, RestockShelf, CashRegister, FillVehicle], Order());
        Assert.True(speech.IsTyping);
        Player.Wait(2);
        Assert.Equal(5, The.Stars.exp);

        // The new level is only shown after the window is closed. Then the HUD shows the next task.
        Assert.Equal("tasks", Window);
        Player.Tap("T");
        Player.Wait(0.5);
        Assert.Equal("level_up_reward", Window);
        Player.Tap("Escape");
        Player.Wait(0.5);
        Assert.Contains("Put 60 products on your shelves", Player.Texts());
        Assert.False(The.Player.controller.IsHeldStill);
    }

    [Fact]
    public void EveryTaskAndEveryLineCanBeReadInEveryLanguage()
    {
        var misprints = new SortedSet<string>();
        void Read()
        {
            Player.Wait(0.1);
            misprints.UnionWith(Player.MisprintsInAnyLanguage());
        }
        foreach (var _ in TaskTable.Days)
        {
            foreach (var task in Day)
            {
                StationTaskProgress.Record(task.taskType, task.ProgressTarget);
                Read();
                task.isClaimed = true;
            }
            Player.Tap("T");
            foreach (var tab in "123")
            {
                Player.Tap($"{tab}");
                Read();
            }
            Player.Tap("T");
            Pass(7 * 24);
        }
        Player.Tap("T");
        Player.Wait(1);
        var speech = Station.Below().OfType<TaskHelper>().Single().Below().OfType<TypedLabel>().Single();
        foreach (var line in TaskHelper.Lines)
        {
            speech.Say(line);
            Read();
        }
        Assert.True(misprints.Count == 0, string.Join('\n', misprints));
    }
}
