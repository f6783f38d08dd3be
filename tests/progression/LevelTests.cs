using Tollaven.Play;
using Xunit;
using static Tollaven.GameTaskTypes.TaskType;

namespace Tollaven.Tests;

public sealed class LevelTests : StationTest
{
    static SimulationSceneComponents Parts => SimulationSceneComponents.Instance!;
    static SimulationGameComponents Balances => SimulationGameComponents.Instance!;
    static string Window => string.Join(' ', OnboardingModalScope.OpenViews);

    [Fact]
    public void StarsInTheAirAndALevelsGiftSurviveAPowerCut()
    {
        Balances.starManager.IncreaseExp(6);
        Player.Step();
        Assert.Equal(0, Balances.starManager.exp);
        Player.Wait(1.1); // a star's way; the store is written once a second
        Player.Kill();
        Player.ComeBack();
        Player.WaitForStation();
        Assert.Equal((6, 2), (Balances.starManager.exp, Balances.starManager.level));

        Assert.True(Player.Until(() => Window == "level_up_reward", 2));
        Player.Kill();
        Player.ComeBack();
        Player.WaitForStation();
        Assert.True(Player.Until(() => Window == "level_up_reward", 2));
        var money = Balances.moneyManager.money;
        Player.Tap("Escape");
        Player.Kill();
        Player.ComeBack();
        Player.WaitForStation().Wait(2);
        Assert.Equal(("", money + 20), (Window, Balances.moneyManager.money));
    }

    [Fact]
    public void StarsLandAtOnceWhenTheHudIsPutAway()
    {
        Balances.starManager.IncreaseExp(3);
        Player.Wait(0.6);
        Parts.uiComponents.Node.Active = false;
        Assert.Equal(3, Balances.starManager.exp);
        Parts.uiComponents.Node.Active = true;
        Player.Wait(2);
        Assert.Equal(3, Balances.starManager.exp);
    }

    [Fact]
    public void TwoLevelsAtOnceAreShownAndPaidOneAfterTheOther()
    {
        var money = Balances.moneyManager.money;
        Balances.starManager.IncreaseExp(16, showUI: false);
        Player.Wait(1);
        Assert.Superset(new HashSet<string> { "UNLOCKED AT LEVEL 2", "Water", "Gas Pump", "+$20.00" }, Player.Texts().ToHashSet());
        Player.Tap("Return");
        Player.Wait(1);
        Assert.Contains("UNLOCKED AT LEVEL 3", Player.Texts());
        Assert.DoesNotContain("Water", Player.Texts());
        Player.Tap("Return");
        Assert.Equal(("", money + 20 + 25), (Window, Balances.moneyManager.money));
    }

    [Fact]
    public void GainWhileTheLastOneFadesIsShownToo()
    {
        Balances.starManager.IncreaseExp(1);
        Player.Wait(0.55);
        Balances.starManager.IncreaseExp(2);
        Player.Wait(0.3);
        Assert.Contains("+2", Player.Texts());
        Assert.True(Player.Until(() => Balances.starManager.exp == 3, 3));
    }

    [Fact]
    public void LevelsGoOnBeyondTheTable()
    {
        StarLevel[] expected = [new(510, 650), new(510, 650), new(570, 750), new(570, 750), new(630, 850)];
        Assert.Equal(expected, Enumerable.Range(25, 5).Select(StarLevels.To));
        Assert.Equal(new(short.MaxValue, short.MaxValue), StarLevels.To(int.MaxValue));
    }

    [Fact]
    public void CasinoTasksAlwaysCountAndTheStationsAfterTheStory()
    {
        GameTaskData earn = new("", CashRegister, 20), visit = new("", EnterGame, 5), win = new("", CasinoSlotWin, 5), bonus = new("", CasinoHoldAndWin, 5);
        Parts.gameTaskManager.tasks.AddRange([earn, visit, win, bonus]);
        void Play()
        {
            StationTaskProgress.RecordIncome(12.125f);
            StationTaskProgress.RecordDailyVisit();
            var round = new CasinoTaskRound();
            round.Begin(CasinoTaskRound.Game.Slot);
            round.RecordPayout(5);
            round.RecordPayout(7);
            round.End();
            round.RecordBonus();
        }

        Play();
        Assert.Equal((0, 0, 1), (earn.currentAmount, visit.currentAmount, win.currentAmount));
        Player.App.Store.Set(CasinoIntroCoordinator.StateKey, (int)CasinoIntroCoordinator.StoryState.Complete);
        Play();
        Assert.Equal("$12.13/$20.00", earn.ProgressText);
        Play();
        Assert.Equal((2000, 1, 3, 0), (earn.currentAmount, visit.currentAmount, win.currentAmount, bonus.currentAmount));
    }
}
