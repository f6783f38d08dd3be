using Tollaven.Engine;
using Xunit;
using static Tollaven.BlackjackRules;

namespace Tollaven.Tests;

public sealed class TableRuleTests
{
    [Fact]
    public void EveryRouletteAreaIsFoundByItsMiddleAndHasTheSameHouseEdge() => Assert.All(RouletteBets.Areas, area =>
    {
        Assert.Same(area, RouletteBets.At(area.Bounds.Centre.X, area.Bounds.Centre.Y));
        Assert.Equal(36, Enumerable.Range(0, 37).Count(area.Wins) * area.ReturnMultiplier);
    });

    [Theory]
    [InlineData(0, "0")]
    [InlineData(1, "1, COLUMN 1, 1st 12, 1–18, RED, ODD")]
    [InlineData(17, "17, COLUMN 2, 2nd 12, 1–18, BLACK, ODD")]
    [InlineData(24, "24, COLUMN 3, 2nd 12, EVEN, BLACK, 19–36")]
    [InlineData(36, "36, COLUMN 3, 3rd 12, EVEN, RED, 19–36")]
    public void EachNumberWinsTheRightAreas(int number, string areas) =>
        Assert.Equal(areas, string.Join(", ", RouletteBets.Areas.Where(area => area.Wins(number)).Select(area => area.Label)));

    [Fact]
    public void ThreeOfFourLostSpinsBecomeASmallWinButOnlyWithAnOutsideBet()
    {
        var chance = new Chance(1, "test");
        int[] Spins(int natural, Dictionary<int, int> stakes) =>
            [.. Enumerable.Range(0, 4000).Select(_ => RouletteOutcomeSelector.Select(natural, stakes, chance))];

        var stakes = new Dictionary<int, int> { [RouletteBets.Red] = 100, [5] = 100 };
        var rescued = Spins(0, stakes).Where(number => number != 0).ToList();
        Assert.InRange(rescued.Count, 2900, 3100);
        Assert.Equal(Enumerable.Range(1, 36).Where(number => RouletteBets.IsRed(number) && number != 5), rescued.Distinct().Order());
        Assert.All(Spins(5, stakes), number => Assert.Equal(5, number));
        Assert.All(Spins(8, new() { [7] = 100 }), number => Assert.Equal(8, number));
        Assert.Equal(Enumerable.Range(1, 12), RouletteOutcomeSelector.SmallWinCandidates(new Dictionary<int, int> { [40] = 100 }));
    }

    // The first cards go to player, dealer, player, dealer. Moves: Hit, Stand, Double, sPlit. The bet is 100.
    [Theory]
    [InlineData("A 9 K 7", "", "Blackjack", 250, 0, 4)]
    [InlineData("A A K Q", "", "Push", 0, 100, 4)]
    [InlineData("K A Q J", "", "Lose", 0, 0, 4)]
    [InlineData("K 5 6 6 9", "H", "Lose", 0, 0, 5)] // the dealer draws nothing against a bust
    [InlineData("K A 8 6", "S", "Win", 200, 0, 4)] // and stands on a soft 17
    [InlineData("A K A 7 9", "H", "Win", 200, 0, 5)]
    [InlineData("K 9 9 K", "S", "Push", 0, 100, 4)]
    [InlineData("6 6 5 K 2 K", "D", "Win", 400, 0, 6)]
    [InlineData("A K A 9 K 5", "P", "Win Lose", 200, 0, 6)]
    [InlineData("8 K 8 8 3 K 9", "PDS", "Win Push", 400, 100, 7)]
    [InlineData("K 9 10 9 A A", "P", "Win Win", 400, 0, 6)]
    [InlineData("8 K 8 7 8 K", "PPSS", "Lose Win", 200, 0, 6)] // no second split
    public void BlackjackRoundsFollowTheRules(string cards, string moves, string outcomes, float winnings, int refunds, int drawn)
    {
        var round = BlackjackRound.Deal([.. cards.Split(' ').Select(name => Array.IndexOf(RankNames, name))], 0, 100);
        foreach (var move in moves)
            Play(round, move);
        Assert.Null(round.Current);
        round.PlayDealer();
        round.Returns(out var won, out var back);
        Assert.Equal((outcomes, winnings, refunds, drawn), (string.Join(' ', round.hands.Select(round.OutcomeOf)), won, back, round.next));
    }

    [Fact]
    public void BasicStrategyLosesThePublishedShareOfItsBets()
    {
        const int Hands = 1_000_000;
        const double Published = -0.0048, StandardError = 1.15 / 1000; // per first bet, for these rules with a cut card
        var chance = new Chance(1, "test");
        var (shoe, next, gain) = (NewShoe(chance), 0, 0.0);
        Assert.All(shoe.CountBy(card => card), count => Assert.Equal(Decks, count.Value));
        for (var i = 0; i < Hands; i++)
        {
            if (ShoeSize - next < ReshuffleBelow)
                (shoe, next) = (NewShoe(chance), 0);
            var round = BlackjackRound.Deal(shoe, next, 100);
            while (round.Current != null)
                Play(round, BasicStrategy(round));
            round.PlayDealer();
            round.Returns(out var winnings, out var refunds);
            gain += (winnings + refunds - round.Stake) / 100.0;
            next = round.next;
        }
        TestContext.Current.TestOutputHelper!.WriteLine($"Return: {1 + gain / Hands:P3}");
        Assert.InRange(gain / Hands, Published - 2 * StandardError, Published + 2 * StandardError);
    }

    static void Play(BlackjackRound round, char move) =>
        ((Action)(move switch { 'H' => round.Hit, 'S' => round.Stand, 'D' => round.Double, _ => round.Split }))();

    static char BasicStrategy(BlackjackRound round)
    {
        var (cards, up) = (round.Current!.cards, Value(round.Upcard));
        if (round.CanSplit(int.MaxValue) &&
            (Value(cards[0]), up) is (8 or 11, _) or (2 or 3 or 7, <= 7) or (4, 5 or 6) or (6, <= 6) or (9, <= 6 or 8 or 9))
            return 'P';
        var total = Total(cards, out var soft);
        if (round.CanDouble(int.MaxValue) && (soft
            ? (total, up) is (13 or 14, 5 or 6) or (15 or 16, >= 4 and <= 6) or (17 or 18, >= 3 and <= 6)
            : (total, up) is (9, >= 3 and <= 6) or (10, <= 9) or (11, <= 10)))
            return 'D';
        var stands = soft ? (total, up) is ( >= 19, _) or (18, <= 8) : (total, up) is ( >= 17, _) or ( >= 13, <= 6) or (12, >= 4 and <= 6);
        return stands ? 'S' : 'H';
    }
}
