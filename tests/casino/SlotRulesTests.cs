using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class SlotRulesTests
{
    static readonly SlotMachineConfig pier = SunsetPier.Config;
    static readonly SlotMachineConfig topLine = pier with { paylines = [pier.paylines[0]] };

    /// <summary>Makes a grid from its rows. Cells that aren't given stay empty.</summary>
    static SlotGrid Grid(params string[] rows) =>
        SlotGrid.Of(pier, SlotGrid.Cells.Select(cell => rows.ElementAtOrDefault(cell.Row)?.Split(' ')[cell.Reel] ?? "-"));

    static string Describe(IEnumerable<PaylineWin> wins) =>
        string.Join(", ", wins.Select(win => $"{win.matchCount} {win.symbolId} from {win.startReel}: {win.payout}"));

    [Theory]
    [InlineData("shell shell shell crab shell", "3 shell from 0: 5")]
    [InlineData("wild wild wild crab shell", "4 crab from 0: 250")]
    [InlineData("gull wild gull wild gull", "5 gull from 0: 2000")]
    [InlineData("wild wild wild wild wild", "5 wild from 0: 4000")]
    [InlineData("pump pump pump - pump", "3 pump from 0: 30")]
    [InlineData("wild wild coin_1 wild wild", "")]
    [InlineData("crab wild coin_1 crab crab", "")]
    [InlineData("coin_1 coin_1 coin_1 coin_1 coin_1", "")]
    [InlineData("- crab crab crab crab", "")]
    public void LinePaysMatchingSymbolsFromTheLeft(string line, string wins) =>
        Assert.Equal(wins, Describe(PaylineEvaluator.Evaluate(Grid(line), topLine, 1)));

    [Theory]
    [InlineData("shell crab crab gull gull", "2 crab from 1: 50")]
    [InlineData("coin_1 wild gull shell crab", "2 gull from 1: 50")]
    [InlineData("shell crab coin_1 wild wild", "2 wild from 3: 50")]
    [InlineData("shell coin_1 coin_1 wild coin_1", "")]
    [InlineData("shell shell shell gull gull", "3 shell from 0: 500")]
    public void FirstPairPaysIfNoLineWins(string line, string wins) => Assert.Equal(wins,
        Describe(PaylineEvaluator.Evaluate(Grid(line), topLine with { smallPairPayoutMultiplier = 0.5f }, 100)));

    [Theory]
    [InlineData("shell shell shell - -", "- - - - -", 40, 200)] // two lines begin with these cells
    [InlineData("crab crab crab - -", "- - - - -", 480, 480)]
    [InlineData("shell shell shell coin_1 coin_1", "coin_1 coin_1 coin_1 coin_1 -", 40, 40)]
    public void WinPaysAtLeastTwiceTheBetUnlessAFeatureFollows(string top, string middle, float plain, float paid)
    {
        var grid = Grid(top, middle);
        Assert.Equal(plain, PaylineEvaluator.Total(PaylineEvaluator.Evaluate(grid, pier, 4)));
        Assert.Equal(paid, PaylineEvaluator.Total(PaylineEvaluator.EvaluatePaidSpin(grid, pier, 100)));
    }

    [Theory]
    [InlineData(1, "00000")]
    [InlineData(2, "00011")]
    [InlineData(13, "11101")]
    [InlineData(25, "22211")]
    public void StandardLinesKeepTheirRows(int line, string rows) =>
        Assert.Equal(($"Line{line:00}", rows), (pier.paylines[line - 1].id, string.Concat(pier.paylines[line - 1].rowPerReel)));

    [Fact]
    public void HoldAndWinPaysItsCoinsAndCompleteJackpots()
    {
        var unlucky = pier with { respinBlankWeight = 1_000_000_000 };
        var grid = Grid("jackpot_grand jackpot_grand jackpot_grand coin_1 coin_15", "jackpot_mini jackpot_mini jackpot_mini - shell",
            "jackpot_major jackpot_major - - -");
        var round = new SlotPaidRound(grid, unlucky, 100, new(unlucky, persistent: false), new(1, "test"));
        Assert.Equal([2, 1, 0], round.Respins.Select(respin => respin.remaining));
        Assert.Equal(1600, round.Feature!.totalCash);
        Assert.Equal([(JackpotTier.Mini, 300.2f), (JackpotTier.Grand, 12000.05f)], round.Feature.jackpotsWon);
        Assert.Equal([300, 1200.1f, 3500.1f, 12000], round.Pools.Values);
        Assert.Equal("Chip_JackpotRtpV2_Bet100_Mini", round.Pools.Keys.First());
    }

    [Fact]
    public void NewCoinsResetTheRespinsAndAFullGridEndsThem()
    {
        var lucky = pier with { respinBlankWeight = 0 };
        var grid = Grid("coin_1 coin_1 coin_1 coin_1 coin_1", "coin_1 shell shell shell shell");
        var respin = Assert.Single(new SlotPaidRound(grid, lucky, 100, new(lucky, persistent: false), new(1, "test")).Respins);
        Assert.Equal((15, 3), (respin.locked.Count, respin.remaining));
        Assert.False(HoldAndWinController.ShouldTrigger(Grid("coin_1 coin_1 coin_1 coin_1 coin_1"), pier));
    }

    [Fact]
    public void JackpotsGrowUpToTheirCapSeparatelyForEachBet()
    {
        var ladder = new JackpotLadder(pier, persistent: false);
        for (var spin = 0; spin < 2000; spin++)
            ladder.GrowPools(100);
        Assert.Equal(600, ladder.GetAmount(JackpotTier.Mini, 100));
        Assert.Equal(1400, ladder.GetAmount(JackpotTier.Minor, 100), 0.1);
        Assert.Equal(1500, ladder.GetAmount(JackpotTier.Mini, 500));
    }

    [Theory]
    [InlineData(0, "5 shell from 0: 800")]
    [InlineData(1, "")]
    [InlineData(2, "5 treasure_chest from 0: 1200")]
    public void WelcomeSpinsShowThePromisedWins(int round, string wins)
    {
        Assert.Equal(wins, Describe(WelcomeScript.Build(pier, round)!.Wins));
        Assert.Null(WelcomeScript.Build(pier with { symbols = pier.symbols[3..] }, round));
    }

    [Fact]
    public void SunsetPierPaysBackSlightlyMoreThanTheBets()
    {
        var run = SlotMachineDebugHarness.RunSimulation(pier, 500_000, new Chance(1, "test"));
        Assert.InRange(run.Return, 100, 104);
        Assert.InRange(run.WinRate, 28.5, 29.7);
        Assert.InRange(100 / run.TriggerRate, 84, 92);
    }
}
