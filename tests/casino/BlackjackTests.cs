using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class BlackjackTests : TableTest<BlackjackGame>
{
    /// <summary>Bets 1,000 and plays a round. The first cards go to player, dealer, player, dealer. The moves are keys.</summary>
    void Play(string cards, string moves = "")
    {
        Table.NextCards = cards;
        Player.Tap("3");
        Player.Tap("Space");
        foreach (var key in moves)
        {
            AwaitTurn();
            Player.Tap($"{key}");
        }
    }

    void AwaitTurn()
    {
        Await(() => Table.CanAct);
        Player.Step();
    }

    [Fact]
    public void RoundsAreAnnouncedAndPaid()
    {
        (string Cards, string Moves, string Plate, string Badge, float Chips, float Cash)[] rounds =
        [
            ("A,9,K,7", "", "BLACKJACK! $250.00", "BLACKJACK!", 9000, 250),
            ("K,5,6,6,9", "H", "BUST", "DEALER 11", 8000, 250),
            ("6,6,5,K,2,K", "D", "YOU WIN $400.00", "DEALER 26", 6000, 650),
            ("8,K,8,8,3,K,9", "PDS", "YOU WIN $400.00", "20", 4000, 1050),
            ("A,9,7,9", "S", "PUSH", "SOFT 18", 4000, 1050),
            ("K,A,Q,J", "", "DEALER WINS", "DEALER 21", 3000, 1050),
        ];
        foreach (var round in rounds)
        {
            Play(round.Cards, round.Moves);
            Await(() => Table.Phase == BlackjackGame.State.Settling);
            Assert.Contains(round.Plate, Player.Texts());
            Assert.Contains(round.Badge, Player.Texts());
            Assert.Empty(Player.Misprints());
            AwaitNextRound();
            Assert.Equal((round.Chips, round.Cash), Wallets);
        }
        Player.ClickOn("REBET");
        Assert.Equal(2000, Chips);
        Player.ClickOn("EXIT");
        Assert.Equal((3000, null), (Chips, TableGame.Played));
    }

    [Fact]
    public void TheFirstHandOfASplitIsOnTheLeft()
    {
        Play("8,K,8,8,3,K", "P");
        AwaitTurn();
        Assert.Contains("FIRST HAND · HIT OR STAND", Player.Texts());
        var (cards, camera) = (Table.Cards, Player.App.Look.Camera);
        Assert.True(camera.ToScreen(cards.ToWorld(cards.Slot(0, 0))).X < camera.ToScreen(cards.ToWorld(cards.Slot(1, 0))).X);
    }

    [Fact]
    public void TableAndHudShowTheRightAmountOfChips()
    {
        Play("K,9,K,7", "S");
        AwaitNextRound();
        Player.Tap("2");
        Player.Tap("1"); // while the balance still counts down
        AwaitText("8,400");
        Player.Tap("C");
        AwaitText("9,000");
        Player.ClickOn("EXIT");
        Player.Step();
        Assert.Equal("9K", The.Hud.chips.Amount.Text);
    }

    [Fact]
    public void DuringATurnTheHoleCardIsHiddenAndThePlayerCannotLeaveOrOverspend()
    {
        SetChips(1500);
        Play("8,K,8,9");
        AwaitTurn();
        foreach (var key in (string[])["D", "P", "Escape", "1", "C"])
            Player.Tap(key);
        Assert.Equal((500, 1000, true), (Chips, Table.Stake, Table.CanAct));
        Assert.Contains("DEALER 10", Player.Texts());
    }

    [Fact]
    public void APowerCutBeforeTheDealReturnsTheBet()
    {
        Player.ClickOn("Chip 5K");
        Assert.Equal(5000, Chips);
        KillAndExpect(10_000, 0);
    }

    [Theory]
    [InlineData("K,6,9,K,K", "", "HIT OR STAND", 9000, 200)]
    [InlineData("8,K,8,8,K,A", "P", "FIRST HAND · HIT OR STAND", 9000, 200)]
    [InlineData("6,6,5,K,2,K", "D", "DEALER DRAWS", 8000, 400)]
    [InlineData("A,9,K,7", "", "BLACKJACK! $250.00", 9000, 250)]
    [InlineData("K,9,9,K", "S", "PUSH", 10_000, 0)]
    public void AnInterruptedRoundEndsAsIfThePlayerStoodAndIsPaidOnce(string cards, string moves, string moment, float chips, float cash)
    {
        Play(cards, moves);
        AwaitText(moment);
        KillAndExpect(chips, cash);
    }

    [Theory]
    [InlineData("\"hands\":", "\"hands\"")]
    [InlineData("\"hands\":[", "\"hands\":[null,")]
    [InlineData("\"active\":0", "\"active\":7")]
    [InlineData("\"next\":4", "\"next\":312")]
    [InlineData("\"dealer\":[", "\"dealer\":[-3,")]
    public void ADamagedRoundIsDroppedAndItsBetReturned(string sound, string damaged)
    {
        Play("K,6,9,K,K");
        var saved = Game.Store.Get(BlackjackJournal.RoundKey, "");
        Assert.Contains(sound, saved);
        Game.Store.Set(BlackjackJournal.RoundKey, saved.Replace(sound, damaged));
        Game.Store.Save();
        KillAndExpect(10_000, 0);
    }
}
