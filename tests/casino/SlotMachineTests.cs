using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>The player uses a slot machine with mouse and keys. It stands in front of them at the station.</summary>
public sealed class SlotMachineTests : StationTest
{
    const float StartCash = 40;

    SlotMachineUI machine;

    public SlotMachineTests() => machine = PutInFrontOfPlayer("coral");

    SlotMachineUI PutInFrontOfPlayer(string theme)
    {
        var player = The.Player.player;
        var cabinet = Station.Add(SlotMachine.Make(theme, "test").At(player.ToWorld(new(0, 0, 2)), player.WorldRotation.Yaw() + 180));
        Player.Aim(cabinet.ToWorld(new(0, 1.4f, 0)));
        return cabinet.Get<SlotMachineUI>()!;
    }

    SlotScreen Screen => machine.Screen!;
    static double Chips => The.Chips.currencyAmount;
    IEnumerable<SlotSymbolView> Cells => Screen.Reels.SelectMany(reel => reel.Cells);

    void SitDown(float chips)
    {
        The.Chips.IncreaseCurrencyAndSave(chips);
        Player.Use();
        Assert.True(Player.Until(() => machine.IsInFront, 2));
        Player.Wait(0.1);
    }

    void Force(string grid) => machine.Controller.forcedSymbolIds = SlotDebugOptions.Grids[grid].Split(' ');

    void Spin(string grid)
    {
        Force(grid);
        Player.Tap("Space");
        Assert.True(machine.Controller.IsBusy);
    }

    void WaitForTheRound()
    {
        Assert.True(Player.Until(() => !machine.Controller.IsBusy, 10));
        Player.Wait(0.1);
    }

    [Fact]
    public void ReelsStopOnTheResultAndTheWinGoesToTheWallet()
    {
        SitDown(1000);
        Player.ClickOn("Raise bet");
        Spin("small");
        Assert.Equal(500, Chips);
        Player.Tap("D"); // ignored while the reels spin
        Assert.True(Player.Until(() => machine.Controller.CurrentState == SlotMachineController.State.Presenting, 4));
        Assert.Equal(SlotDebugOptions.Grids["small"], string.Join(' ', Cells.Select(cell => cell.CurrentSymbol!.id)));
        Assert.Equal([0, 3, 6], Cells.Index().Where(cell => cell.Item.IsWinHighlighted).Select(cell => cell.Index));
        Assert.Equal(StartCash, The.Cash.currencyAmount);
        WaitForTheRound();
        Player.Wait(1);
        Assert.Equal((StartCash + 100, 500), (The.Cash.currencyAmount, machine.CurrentBet));
        Assert.Superset(new HashSet<string> { "$100.00", "$140", "$150.10" }, Player.Texts().ToHashSet());
        Assert.Empty(Player.Misprints());
    }

    [Theory]
    [InlineData("coral", "Cozy", "crab")]
    [InlineData("teal", "Waves", "crab")]
    [InlineData("plum", "Luxury", "luxury_crown")]
    public void EachKindOfMachineOpensWithItsOwnPictures(string theme, string art, string crab)
    {
        machine.Node.Destroy();
        machine = PutInFrontOfPlayer(theme);
        SitDown(0);
        var shown = Screen.Below().OfType<PictureView>().Select(view => view.Picture).ToList();
        Assert.Contains(CozySlotArt.Get(art + "Backdrop"), shown);
        Assert.Contains(CozySlotArt.Get(art + "FrameLettered"), shown);
        var symbols = machine.Controller.Config.symbols.ToDictionary(each => each.id, each => CozySlotArt.Of(each, coinsAsCash: false));
        Assert.Same(CozySlotArt.Get(crab), symbols["crab"]);
    }

    [Fact]
    public void JackpotIsAnnouncedAndTheWinWaitsToBeClaimed()
    {
        SitDown(100);
        Spin("jackpot");
        Assert.True(Player.Until(() => Screen.Banner.Title == "GRAND", 40));
        Assert.All(Cells, cell => Assert.Equal(cell.CurrentSymbol!.IsMoney, cell.IsLocked));
        Assert.True(Player.Until(() => Screen.Banner.AwaitsClaim, 10));
        Player.Wait(10);
        Player.Tap("Escape");
        Assert.Equal(("MEGA WIN", StartCash), (Screen.Banner.Title, The.Cash.currencyAmount));

        Player.ClickOn("Claim");
        WaitForTheRound();
        Assert.True(The.Cash.currencyAmount >= StartCash + 1200 + 210);
        Assert.Superset(
            new HashSet<string> { StationCurrencyFormatter.Full(The.Cash.currencyAmount - StartCash), "$1,200.00", "NEED 100 MORE CHIPS" },
            Player.Texts().ToHashSet());
    }

    [Fact]
    public void PlayerLeavesAfterTheRoundAndGetsTheirControlsBack()
    {
        var eye = Player.App.Look.Camera.Place;
        SitDown(100);
        Assert.False(Player.App.Input.CapturesMouse);
        Spin("small");
        Player.Tap("Escape");
        Assert.True(Player.Until(() => !machine.IsOpen, 8));
        Assert.Equal(StartCash + 20, The.Cash.currencyAmount);
        Player.Wait(1);
        Assert.True(machine.Node.FindDeep("Stars")?.IsActive);
        Assert.Equal((SimulationPlayer.States.None, true, ""), (The.Player.State, Player.App.Input.CapturesMouse, Window));
        Assert.InRange(Vector3.Distance(eye, Player.App.Look.Camera.Place), 0, 0.01f);
    }

    [Fact]
    public void MachineDisabledDuringABannerPaysTheWinAndResetsItsScreen()
    {
        SitDown(200);
        Spin("big");
        Assert.True(Player.Until(() => Screen.Banner.AwaitsClaim, 5));
        var win = Screen.Below().OfType<CashCounter>().First(counter => counter.Name == "Banner amount").Target;
        machine.Node.Active = false;
        Assert.Equal((StartCash + win / 10, SimulationPlayer.States.None), (The.Cash.currencyAmount, The.Player.State));
        machine.Node.Active = true;
        Player.Wait(1);
        SitDown(0);
        Assert.Equal("", Screen.Banner.Title);
        Assert.DoesNotContain(Cells, cell => cell.IsWinHighlighted);
        Spin("loss");
        WaitForTheRound();
        Assert.Equal(StartCash + win / 10, The.Cash.currencyAmount);
    }

    [Fact]
    public void RoundEndsAndPaysIfItsScreenCloses()
    {
        SitDown(100);
        Spin("big");
        Assert.True(Player.Until(() => Screen.Banner.AwaitsClaim, 5));
        machine.CloseUI();
        Assert.True(Player.Until(() => !machine.Controller.IsBusy, 1));
        Assert.True(The.Cash.currencyAmount > StartCash);
    }

    [Fact]
    public void WithoutChipsAutoSpinStopsAndTheSpinButtonOpensTheShop()
    {
        SitDown(250);
        Force("loss");
        machine.Controller.OnSpinResult.Add(_ => Force("loss"));
        Player.Tap("F");
        Assert.True(Player.Until(() => !machine.AutoSpin, 10));
        Player.Wait(2);
        Assert.Equal(50, Chips);
        Assert.Contains("NEED 50 MORE CHIPS", Player.Texts());
        Assert.DoesNotContain("Not enough chips", Player.Texts());

        Player.ClickOn("Spin");
        Player.Wait(0.5);
        Assert.Contains("Not enough chips", Player.Texts());
        Player.Wait(2);
        Assert.True(CasinoSeat.Taken!.ChipShopOpen);
        Assert.False(Screen.IsVisible);
        The.Chips.IncreaseCurrencyAndSave(1000, "rewarded_ad");
        Player.Tap("Escape");
        Player.Wait(4);
        Assert.Contains("1.05K", Player.Texts());
        Spin("loss");
    }

    [Fact]
    public void WelcomeSpinsPayWhatTheBadgePromises()
    {
        List<(int, float)> completed = [];
        CasinoWelcomeSpins.RoundCompleted.Add(round => completed.Add(round));
        CasinoWelcomeSpins.GrantWelcomeChips();
        SitDown(0);
        Assert.Contains("CHIPS KEPT FOR YOUR WELCOME SPINS", Player.Texts());
        Assert.True(CasinoWelcomeSpins.BeginWelcome(machine.Controller));
        foreach (var (gift, times, cash) in ((int, int, int)[])[(1, 8, 80), (2, 0, 0), (3, 12, 120)])
        {
            Player.Tap("Space"); // ignored while the owner is talking, like auto spin
            Player.Tap("F");
            Assert.False(machine.Controller.IsBusy || machine.AutoSpin);
            CasinoWelcomeSpins.SetInputReady(true);
            Player.Wait(0.1);
            Assert.Contains($"WELCOME GIFT {gift}/3  •  {times}x  •  100 CHIPS = ${cash}.00", Player.Texts());
            Player.Tap("Space");
            Player.Wait(3.5);
            Player.Tap("Space"); // claims the win, if there is one
            WaitForTheRound();
        }
        Assert.Equal([(0, 800), (1, 0), (2, 1200)], completed);
        Assert.Equal((0, StartCash + 200), (Chips, The.Cash.currencyAmount));
        Assert.Contains("WELCOME GIFTS COLLECTED  •  +$200.00", Player.Texts());
    }

    [Fact]
    public void WithoutAStoreTheSpinButtonOpensTheChipExchange()
    {
        Services.Store = new ClosedStore();
        SetCash(20);
        SitDown(50);
        Player.Tap("Space");
        Player.Wait(2);
        Assert.True(CasinoSeat.Taken!.ChipShopOpen);
        Player.Tap("1");
        Player.Tap("1"); // sold only once a day
        Player.Tap("2"); // costs more than is left
        Assert.Equal((150, 10), (Chips, The.Cash.currencyAmount));
        Player.Tap("Escape");
        Player.Wait(0.5);
        Spin("loss");
        Player.LosePower();
        Assert.Equal((50, 10), (Chips, The.Cash.currencyAmount));
    }

    [Fact]
    public void SpinningReelsAllocateNoMemory()
    {
        long MedianBytes() => Enumerable.Range(0, 61).Select(_ =>
        {
            Player.Step();
            return Player.App.Times.Bytes;
        }).Order().ElementAt(30);
        var standing = MedianBytes();
        SitDown(100);
        Spin("loss");
        Assert.InRange(MedianBytes(), 0, standing);
    }

    [Fact]
    public void PlayerCannotPlayWhileCarryingABox()
    {
        Boxes[0].Get<TakeBox>()!.Interact();
        machine.Owner.Interact();
        Assert.Equal(("You can't use the slot machine with a box in your hand", false), (The.Toasts.Shown, machine.Owner.IsOpen));
    }
}
