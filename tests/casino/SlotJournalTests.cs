using System.Text.Json.Nodes;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Plays rounds without a screen, and interrupts them with power cuts, damaged files and failed writes.</summary>
public sealed class SlotJournalTests : StationTest
{
    const float Bet = 500, StartChips = 2000, StartCash = 40;
    // Three shells in the top row, and six money symbols, three of them for the Mini jackpot.
    const string LineAndFeature =
        "shell jackpot_mini coin_1 shell jackpot_mini coin_2 shell jackpot_mini coin_3 crab gull pump crab gull pump";

    SlotMachineController machine = null!;

    public SlotJournalTests() => The.Chips.IncreaseCurrencyAndSave(StartChips);

    static (double Chips, double Cash) Balances => (The.Chips.currencyAmount, The.Cash.currencyAmount);
    static string Journal => SlotRoundJournal.PathName;

    SlotMachineController SetUp() => machine = The.Station.Scene.Add(new Node()).Add(new SlotMachineController(SunsetPier.Config));

    void Spin(string grid)
    {
        SetUp().forcedSymbolIds = SlotDebugOptions.Grids.GetValueOrDefault(grid, grid).Split(' ');
        machine.Spin(Bet);
    }

    static void AssertNextSpinWorks(Visitor player)
    {
        var (chips, cash) = Balances;
        var machine = The.Station.Scene.Add(new Node()).Add(new SlotMachineController(SunsetPier.Config));
        machine.forcedSymbolIds = SlotDebugOptions.Grids["small"].Split(' ');
        machine.Spin(100);
        Assert.True(player.Until(() => !machine.IsBusy, 10));
        Assert.Equal((chips - 100, Math.Round(cash + 20, 2)), Balances);
    }

    [Fact]
    public void PowerCutDuringARoundDoesNotChangeItsResult()
    {
        List<string> copies = [];
        void CopyFolder()
        {
            copies.Add(Directory.CreateTempSubdirectory("tollaven-").FullName);
            Directory.CreateDirectory(Path.Combine(copies[^1], "Casino"));
            foreach (var file in Directory.GetFiles(Player.Data, "*.json*", SearchOption.AllDirectories))
                File.Copy(file, Path.Combine(copies[^1], Path.GetRelativePath(Player.Data, file)));
        }
        AtomicSaveFile.Written.Add(CopyFolder);
        Spin(LineAndFeature);
        Player.Until(() => !machine.IsBusy, 60);
        AtomicSaveFile.Written.Remove(CopyFolder);
        var (end, jackpots) = (Balances, Jackpots());
        Assert.Equal(StartChips - Bet, end.Chips);
        Assert.True(end.Cash >= StartCash + 20 + 300 + 150);
        Assert.True(copies.Count >= 11); // three for the bet, four for each part of the win

        Player.Kill();
        foreach (var copy in copies)
        {
            using (var player = new Visitor(new Visit { Data = copy }).WaitForStation())
            {
                Assert.Equal(end.Chips, Balances.Chips);
                Assert.Equal(end.Cash, Balances.Cash, 0.011); // rounded only once, because it is paid in one sum
                Assert.Equal(jackpots, Jackpots());
                AssertNextSpinWorks(player);
                Assert.Empty(player.App.Log.Errors);
            }
            Directory.Delete(copy, recursive: true);
        }
        Player.ComeBack();

        static float[] Jackpots() => new JackpotLadder(SunsetPier.Config, persistent: true).GetAmounts(Bet);
    }

    [Theory]
    [InlineData("journal")]
    [InlineData("journal and backup")]
    [InlineData("no journal")]
    [InlineData("store")]
    [InlineData("checkpoint")]
    [InlineData("revision")]
    public void DamagedFilesLoseNoMoneyAndTheMachineStillWorks(string damaged)
    {
        Spin("small");
        var (journal, store) = (Journal, Path.Combine(Player.Data, "store.json"));
        Player.Kill();
        void Edit(string file, string old, string with) => File.WriteAllText(file, File.ReadAllText(file).Replace(old, with));
        switch (damaged)
        {
            case "journal" or "journal and backup":
                File.WriteAllText(journal, "{\"version\":1,\"id\":\"cut off");
                if (damaged != "journal")
                    File.WriteAllText(journal + ".bak", "{}");
                break;
            case "no journal":
                Directory.Delete(Path.GetDirectoryName(journal)!, recursive: true);
                break;
            case "store":
                File.WriteAllText(store, "\0\0");
                break;
            case "checkpoint":
                Edit(store, "remaining", "spoilt");
                break;
            default:
                Edit(store, "AppliedRevision\":1", $"AppliedRevision\":{int.MaxValue}");
                Edit(journal, "\"revision\":1", $"\"revision\":{int.MaxValue}");
                break;
        }
        Player.ComeBack();
        Player.WaitForStation();
        Assert.Equal((StartChips - Bet, StartCash + 100), Balances);
        if (damaged == "journal and backup")
            Assert.Equal(2, Directory.GetFiles(Path.GetDirectoryName(journal)!, "*.damaged-*").Length);
        Player.LosePower();
        Assert.Equal((StartChips - Bet, StartCash + 100), Balances);
        AssertNextSpinWorks(Player);
    }

    // Journals of an older version: the first takes a bet of 500 chips, the second pays the whole win.
    const string OldBet = """
        {"version":1,"id":"683d9c39d87440a5943a6e92fd0d3ee8","revision":1,"remaining":1000,"applied":false,"writes":[
        {"key":"Chip","value":1500},{"key":"Chip_JackpotRtpV2_Bet500_Mini","value":1501},
        {"key":"Chip_JackpotRtpV2_Bet500_Minor","value":6000.5},{"key":"Chip_JackpotRtpV2_Bet500_Major","value":17500.5},
        {"key":"Chip_JackpotRtpV2_Bet500_Grand","value":60000.25}],"settled":[]}
        """;
    const string OldWin = """
        {"version":1,"id":"683d9c39d87440a5943a6e92fd0d3ee8","revision":2,"remaining":0,
        "applied":false,"writes":[{"key":"Casino.PendingCashReward","value":100}],"settled":["line"]}
        """;

    [Theory]
    [InlineData(OldBet, false, 0)]
    [InlineData(OldBet, false, 1)]
    [InlineData(OldBet, true, 1)]
    [InlineData(OldWin, false, 1)]
    [InlineData(OldWin, false, 2)]
    [InlineData(OldWin, true, 2)]
    public void InterruptedRoundOfAnOlderVersionIsPaid(string journal, bool applied, int revisionInStore)
    {
        Player.Kill();
        Directory.CreateDirectory(Path.GetDirectoryName(Journal)!);
        File.WriteAllText(Journal, applied ? journal.Replace("\"applied\":false", "\"applied\":true") : journal);
        var store = new Store(Player.Data);
        if (revisionInStore > 0)
        {
            store.Set(SlotRoundJournal.AppliedRevisionKey, revisionInStore);
            store.Set(SlotRoundJournal.AppliedRecordKey, revisionInStore == 1 ? OldBet : OldWin);
            store.Set(CurrencyBaseManager.ChipsKey, StartChips - Bet);
            store.Set(CasinoCashPayout.PendingCashKey, revisionInStore == 1 ? 0f : 100);
            store.Save();
        }
        Player.ComeBack();
        Player.WaitForStation();
        Assert.Equal((StartChips - Bet, StartCash + 100), Balances);
        AssertNextSpinWorks(Player);
    }

    [Fact]
    public void FailedWriteStopsTheMachineUntilTheNextStart()
    {
        const int WritesOfTheJournal = 5, WritesOfARound = 7;
        string[] obstacles = [Journal + ".tmp", Path.Combine(Player.Data, "store.json.tmp")];
        for (var writes = 0; writes <= WritesOfARound; writes++)
        {
            The.Chips.IncreaseCurrencyAndSave(StartChips - The.Chips.currencyAmount);
            var (cash, left) = (Balances.Cash, writes);
            AtomicSaveFile.Written.Add(RefuseTheNextWrites);
            if (writes == 0)
                RefuseTheNextWrites();
            Spin("small");
            Assert.True(Player.Until(() => !machine.IsBusy, 10));
            AtomicSaveFile.Written.Remove(RefuseTheNextWrites);
            Array.ForEach(obstacles, Directory.Delete);
            Assert.Equal(writes >= WritesOfTheJournal, machine.CanSpin(Bet));
            Player.LosePower();
            Assert.Equal(writes == 0 ? (StartChips, cash) : (StartChips - Bet, cash + 100), Balances);
            AssertNextSpinWorks(Player);

            void RefuseTheNextWrites()
            {
                if (left-- == 0)
                    Array.ForEach(obstacles, obstacle => Directory.CreateDirectory(obstacle));
            }
        }
    }

    [Fact]
    public void SpinThatCouldNotBeSavedTakesNoChipsLater()
    {
        var obstacle = Directory.CreateDirectory(Journal + ".tmp");
        Spin("small");
        obstacle.Delete();
        File.WriteAllText(Journal, OldBet); // A write can fail although the new file is in place.
        The.Chips.IncreaseCurrencyAndSave(3000);
        Player.LosePower();
        Assert.Equal((StartChips + 3000, StartCash), Balances);
        AssertNextSpinWorks(Player);
    }

    [Fact]
    public void FailedWriteBetweenTwoPaymentsLosesNeither()
    {
        var round = SlotRoundJournal.Commit(StartChips, Bet, reward: 1000, []);
        var obstacle = Path.Combine(Player.Data, "store.json.tmp");
        AtomicSaveFile.Written.Add(RefuseAfterTheFirstPayment);
        SlotRoundJournal.Settle(round, 200, "line");
        AtomicSaveFile.Written.Remove(RefuseAfterTheFirstPayment);
        Assert.Throws<IOException>(() => SlotRoundJournal.Finish(round));
        Directory.Delete(obstacle);
        Player.LosePower();
        Assert.Equal((StartChips - Bet, StartCash + 100), Balances);

        // The first payment then reaches the player's balance, but that balance can't be saved.
        void RefuseAfterTheFirstPayment()
        {
            if (File.ReadAllText(Journal) is var journal && journal.Contains("\"revision\":2") && journal.Contains("\"applied\":true"))
                Directory.CreateDirectory(obstacle);
        }
    }

    [Fact]
    public void MachineRemovedDuringARoundPaysTheWinAtOnce()
    {
        Spin("small");
        machine.Spin(Bet);
        Player.Wait(1);
        machine.Node.Destroy();
        Assert.Equal((StartChips - Bet, StartCash + 100), Balances);
        AssertNextSpinWorks(Player);
    }

    [Theory]
    [InlineData(SlotMachineController.State.Spinning)]
    [InlineData(SlotMachineController.State.HoldAndWin)]
    public void ClosingTheGameDuringARoundPaysTellsAndCountsTheWinOnce(SlotMachineController.State moment)
    {
        Spin(LineAndFeature);
        var win = JsonNode.Parse(File.ReadAllText(Journal))!["remaining"]!.GetValue<double>() / Money.ChipsPerDollar;
        Assert.True(Player.Until(() => machine.CurrentState == moment, 10));
        var paidBefore = Balances.Cash - StartCash;
        Player.Quit();
        Player.ComeBack();
        Player.Kill(); // while the station is still loading

        foreach (var isToldNow in (bool[])[true, false])
        {
            Player.ComeBack();
            Player.WaitForStation().Wait(0.2);
            Assert.Equal(StartCash + win, Balances.Cash, 0.011); // each part of the win is rounded to cents
            var wins = The.Tasks.achievements.Tasks.Single(task => task.taskType == GameTaskTypes.TaskType.CasinoSlotWin);
            Assert.Equal(1, wins.currentAmount);
            var told = $"paid {CasinoCashPayout.FormatCash(Balances.Cash - StartCash - paidBefore)}.";
            Assert.Equal(isToldNow, The.Toasts.Shown.Contains(told));
            Player.Quit();
        }
        Player.ComeBack();
    }

    [Theory]
    [InlineData("cleared")]
    [InlineData("unreadable")]
    public void NewGameDoesNotGetTheOldGamesWin(string old)
    {
        Spin("small");
        Player.Kill();
        if (old == "cleared")
            JsonDataResetter.ResetJsonData();
        else
            Array.ForEach(Directory.GetFiles(Player.Data, "store.json*"), file => File.WriteAllText(file, "torn"));
        Player.ComeBack();
        Player.WaitForStation();
        Assert.Equal((0, StartCash), Balances);
    }

    [Fact]
    public void InterruptedAndSkippedWelcomeSpinsArePaidOnce()
    {
        Assert.True(CasinoWelcomeSpins.BeginWelcome(SetUp()));
        Assert.False(machine.CanSpin(100));
        CasinoWelcomeSpins.SetInputReady(true);
        Assert.False(machine.CanSpin(500));
        machine.Spin(100);
        Player.LosePower();
        Assert.Equal((StartChips + 200, StartChips), (Balances.Chips, CasinoWelcomeSpins.SpendableChips(Balances.Chips)));
        Assert.False(SetUp().CanSpin(StartChips + 100));

        CasinoWelcomeSpins.RecoverPendingReward();
        Assert.Equal((StartCash + 80, 1), (Balances.Cash, CasinoWelcomeSpins.CompletedSpins));
        var writes = 0;
        void Count() => writes++;
        AtomicSaveFile.Written.Add(Count);
        CasinoWelcomeSpins.CompleteMissedIntroRewards();
        AtomicSaveFile.Written.Remove(Count);
        Assert.Equal(1, writes);
        Player.LosePower();
        CasinoWelcomeSpins.CompleteMissedIntroRewards();
        Assert.Equal((StartChips + 200, StartCash + 200, 0), (Balances.Chips, Balances.Cash, CasinoWelcomeSpins.ReservedChips));
    }
}
