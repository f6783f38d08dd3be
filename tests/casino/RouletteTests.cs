using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class RouletteTests : TableTest<RouletteGame>
{
    void ClickFelt(int id)
    {
        var point = RoulettePrint.BoardPoint(RouletteBets.Find(id)!.Bounds.Centre, RoulettePrint.FeltHeight);
        var seen = Player.App.Look.Camera.ToScreen(Table.Node.ToWorld(point));
        Player.Click(new(seen.X, seen.Y));
    }

    void Spin(int number)
    {
        Table.NextNumber = number;
        Player.Tap("Space");
    }

    [Fact]
    public void EveryAreaTakesBetsOnTheFeltAndInTheBetView()
    {
        Player.Tap("1");
        foreach (var area in RouletteBets.Areas)
            ClickFelt(area.Id);
        Assert.Empty(Player.Misprints());
        Player.ClickOn("BET VIEW");
        Player.Wait(1);
        foreach (var area in RouletteBets.Areas)
            Player.ClickOn($"Bet area {area.Id}");
        Assert.All(RouletteBets.Areas, area => Assert.Equal(200, Table.Totals[area.Id]));
        Assert.Empty(Player.Misprints());

        Player.Tap("Escape");
        Assert.Equal((10_000, 0), Wallets);
        Assert.Equal((SimulationPlayer.States.None, "", true), (The.Player.State, Window, Player.App.Input.CapturesMouse));
        Assert.True(The.Hud.cash.IsVisible);
    }

    [Fact]
    public void NobodyCanBetWhileAWindowCoversTheTable()
    {
        Player.Tap("D");
        var window = Station.Add(new LostGameWindow(""));
        window.Open();
        Player.Tap("E");
        Assert.Equal(0, Table.Stake);
        window.Close();
        Player.Step();
        Player.Tap("E");
        Assert.NotEqual(0, Table.Stake);
    }

    [Fact]
    public void KeysReachEveryArea()
    {
        Player.Tap("E");
        List<int> seen = [];
        void Sweep(string keys)
        {
            foreach (var key in keys)
            {
                Player.Tap($"{key}");
                seen.Add(Table.Print.Aimed!.Id);
            }
        }
        var (left, right) = (new string('A', 13), new string('D', 13));
        Sweep(left + right + "W" + left + "DS" + right + "AS" + left + right + "S" + left + right);
        Assert.Equal(Enumerable.Range(0, 49), seen.Distinct().Order());
        Player.Tap("E");
        Assert.Equal(1000, Table.Totals[RouletteBets.High]);
    }

    [Fact]
    public void AWinIsPaidInCashAndItsBetsCanBeRepeatedUndoneAndCleared()
    {
        ClickFelt(RouletteBets.Black);
        Player.Tap("1");
        ClickFelt(17);
        ClickFelt(5);
        Spin(17);
        AwaitText("17  WIN $560.00");
        Assert.Equal((8800, 0), Wallets);
        AwaitNextRound();
        Assert.Equal((8800, 560), Wallets);

        Player.ClickOn("REPEAT");
        Player.ClickOn("UNDO");
        Assert.Equal((7700, 1100), (Chips, Table.Stake));
        Player.ClickOn("CLEAR");
        KillAndExpect(8800, 560);
    }

    [Fact]
    public void TheBallRestsInTheAnnouncedPocket()
    {
        Player.Tap("1");
        var ball = Table.Node.Part("Ball");
        for (var number = 0; number < RouletteBets.Pockets; number++)
        {
            ClickFelt((number + 1) % RouletteBets.Pockets);
            Spin(number);
            Await(() => Table.Status.StartsWith($"{number} · ", StringComparison.Ordinal));
            Assert.InRange(Vector3.Distance(ball.WorldPosition, Table.Node.Part($"Pocket {number}").WorldPosition), 0, 0.002f);
            AwaitNextRound();
        }
        Assert.Equal((6300, 0), Wallets);
    }

    [Theory]
    [InlineData(null, 0, 10_000, 0)]
    [InlineData(7, 2, 9000, 3600)]
    [InlineData(8, 2, 9000, 0)]
    [InlineData(7, 9.5, 9000, 3600)] // while the banknotes fly
    public void APowerCutLosesNothing(int? number, double seconds, float chips, float cash)
    {
        ClickFelt(7);
        if (number != null)
            Spin(number.Value);
        Player.Wait(seconds);
        KillAndExpect(chips, cash);
    }

    [Fact]
    public void TheSpinContinuesWhenThePlayerReturnsFromAnotherProgram()
    {
        ClickFelt(7);
        Spin(7);
        Player.Wait(1);
        Player.App.SetFocus(focus: false);
        Player.Wait(30);
        Player.App.SetFocus(focus: true);
        Assert.StartsWith("NO MORE BETS", Table.Status);
        AwaitNextRound();
        Assert.Equal((9000, 3600), Wallets);
    }

    [Fact]
    public void ATableThatIsRemovedDuringASpinPaysAtOnce()
    {
        ClickFelt(7);
        Spin(7);
        Table.Node.Active = false;
        Assert.Equal(((9000, 3600), SimulationPlayer.States.None), (Wallets, The.Player.State));
    }

    [Fact]
    public void AfterQuittingDuringASpinTheWinIsPaidAtTheNextStart()
    {
        ClickFelt(7);
        Spin(7);
        Player.Quit();
        Assert.Empty(Player.App.Log.Errors);
        Player.ComeBack();
        Player.WaitForStation().Step();
        Assert.Equal((9000, 3600), Wallets);
    }

    [Fact]
    public void BetsCannotExceedTheWalletOrTheLimitOrUseWelcomeChips()
    {
        Game.Store.Set(CasinoWelcomeSpins.GrantedKey, true);
        Game.Store.Set(CasinoWelcomeSpins.StartedKey, 0);
        SetChips(1200);
        ClickFelt(7);
        Assert.StartsWith("CHIPS KEPT FOR YOUR WELCOME SPINS", Table.Status);
        SetChips(300);
        Player.Step();
        Player.Tap("Space");
        Player.Wait(0.5);
        Assert.DoesNotContain("Not enough chips", Player.Texts());
        Game.Store.Set(CasinoWelcomeSpins.GrantedKey, false);
        SetChips(950);
        ClickFelt(7);
        Assert.Equal(("NEED 50 MORE CHIPS", 0), (Table.Status, Table.Stake));
        SetChips(200_000);
        Player.Tap("5");
        for (var i = 0; i < 11; i++)
            ClickFelt(7);
        Assert.Equal(("MAXIMUM TOTAL BET: 100,000", 100_000), (Table.Status, Chips));
    }

    [Fact]
    public void WithoutChipsTheSpinButtonOpensTheChipShop()
    {
        SetChips(50);
        Player.Step();
        Player.Tap("Space");
        AwaitText("Opening chip shop…");
        Await(() => Table.Seat.ChipShopOpen);
        Player.Wait(1);
        SetChips(5000);
        Player.Tap("Escape");
        AwaitNextRound();
        ClickFelt(7);
        AwaitText("4,000");
        Assert.False(The.Hud.cash.IsVisible);
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    [InlineData(960, 1080)]
    [InlineData(2560, 1080)]
    public void TheWholeTableStaysBetweenHeaderAndFooter(float width, float height)
    {
        Player.App.Resize(new(width, height));
        Player.Wait(1);
        var free = TableHUD.TableViewport(new(width, height));
        foreach (var corner in (Vector3[])[new(-1.45f, 1.1f, 0.69f), new(1.45f, 1.1f, 0.69f), new(0, 1.3f, -0.69f)])
        {
            var seen = Player.App.Look.Camera.ToScreen(Table.Node.ToWorld(corner));
            Assert.True(free.Contains(new(seen.X, seen.Y)));
        }
        Assert.Empty(Player.Misprints());
    }
}
