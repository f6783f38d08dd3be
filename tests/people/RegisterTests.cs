using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using static Tollaven.Tests.Shortcuts;

namespace Tollaven.Tests;

public sealed class RegisterTests : ShopTest
{
    static CheckoutPaymentScreens Screens => The.PaymentScreens;
    static int Stars => The.Stars.exp;
    SimulationPlayer Owner => The.Player.playerScript;

    void StepUp()
    {
        Player.WalkTo(Player.PlaceOf("register-stand"));
        Player.Aim(Player.PlaceOf("register"));
        Player.Use();
        Assert.True(Player.Until(() => Register.IsServing, 2));
    }

    void ClickOn(Node thing)
    {
        var seen = Player.App.Look.Camera.ToScreen(thing.WorldPosition);
        Player.Click(new(seen.X, seen.Y));
    }

    /// <summary>Scans the goods with the key, until the payment screen is open.</summary>
    void ScanAndTake()
    {
        for (var i = 0; i < 60 && !Register.IsPaying; i++)
        {
            Player.Tap("E");
            Player.Wait(0.2);
        }
        Assert.True(Register.IsPaying);
    }

    /// <summary>Counts out the change or types the sum with the mouse, but doesn't confirm it.</summary>
    void CountOrType()
    {
        Player.Wait(0.3);
        var buttons = Register.paymentType == PaymentType.Cash
            ? Money.Count(Money.Cents(Screens.cash.moneyChange)).Select(piece => StationCurrencyFormatter.FullCents(piece))
            : StationCurrencyFormatter.FullCents(Register.currentAI!.bill)[1..].Select(sign => $"{sign}");
        foreach (var button in buttons)
            Player.ClickOn(button);
    }

    [Fact]
    public void CashAndCardAreServedWithTheMouseAlone()
    {
        LineUp(3, 5, 1, 2);
        var (balance, bills) = (Balance, Customers.Sum(customer => customer.bill));
        StepUp();
        HashSet<PaymentType> seen = [];
        for (var waiting = 4; waiting > 0; waiting--)
        {
            var left = Register.paymentList;
            Assert.True(Player.Until(() => left.Count > 0, 3));
            Assert.Equal(waiting, Register.line.CustomerCount);
            Player.Wait(1);
            for (var count = left.Count; count > 0; count--)
            {
                ClickOn(left[^1].Node);
                Assert.Equal(count - 1, left.Count);
            }
            Assert.True(Player.Until(() => Register.IsPaymentOffered, 1.6));
            ClickOn(Register.paymentObject!);
            seen.Add(Register.paymentType);
            CountOrType();
            var jar = Register.TipJar.Cents;
            Player.ClickOn("OK");
            Assert.Contains(Register.TipJar.Cents - jar, (int[])[25, 50, 100]);
            Assert.True(Player.Until(() => Register.currentAI == null, 3));
        }
        Player.Step();
        Assert.Equal(SimulationPlayer.States.None, Owner.state);
        Player.Wait(3);
        Assert.Equal(2, seen.Count);
        Assert.Equal((balance + bills, 4), (Balance, Stars));
        Assert.Equal(4, DayStatistics.Today.Customers);
    }

    [Fact]
    public void EarlyAndLateKeysDoNoHarmAtTheRegister()
    {
        void Serve()
        {
            LineUp(1);
            StepUp();
            Player.Tap("1"); // a digit of the change, but too early
            Assert.Equal("", Window);
            ScanAndTake();
            CountOrType();
            Player.Tap("Return");
        }
        void ExpectNobodyToServe()
        {
            Player.Aim(Player.PlaceOf("register"));
            Player.Use();
            Assert.Equal("No customer waiting...", The.Toasts.Shown);
            Player.Step();
            Assert.Equal((SimulationPlayer.States.None, "Register"), (Owner.state, The.InteractButton.Image));
        }
        Player.WalkTo(Player.PlaceOf("register-stand"));
        ExpectNobodyToServe();
        Serve();
        Player.Tap("Escape"); // steps away while the customer packs up
        Assert.NotNull(Register.currentAI);
        ExpectNobodyToServe();

        Assert.True(Player.Until(() => Register.currentAI == null, 5));
        Serve();
        Assert.True(Player.Until(() => Owner.state == SimulationPlayer.States.None, 5));
        Player.Tap("Escape"); // too late: the player has just left the counter automatically
        Assert.True(Player.App.Input.CapturesMouse);
        Player.Wait(1);
        Player.Tap("Escape");
        Assert.False(Player.App.Input.CapturesMouse);
    }

    [Fact]
    public void PlayersWithABoxAreToldToFreeTheirHandsWhenSomebodyWaits()
    {
        Player.WalkTo(Player.PlaceOf("register-stand"));
        Boxes.Single().TakenToPlayersHand();
        Player.Aim(Player.PlaceOf("register"));
        Player.Use();
        Assert.Equal("", The.Toasts.Shown);
        LineUp(1);
        Player.Use();
        Assert.Equal(("Free your hands first.", false), (The.Toasts.Shown, Register.IsPlayerUsing));
    }

    [Fact]
    public void WrongAmountIsNotAcceptedAndCanBeTakenBack()
    {
        LineUp(1, 1, 1, 1);
        StepUp();
        for (var i = 0; i < 4; i++)
        {
            ScanAndTake();
            var balance = Balance;
            Player.Tap("1");
            Player.Tap("E");
            Player.Tap("Escape"); // opens the settings, because the player can't step away
            Assert.Equal("settings", Window);
            Player.Tap("Escape");
            Player.Wait(0.5);
            Assert.True(Register.IsPaying);
            Assert.Equal(balance, Balance);
            Player.Tap("Backspace");
            CountOrType();
            Player.Tap("Return");
            Assert.Equal(balance + 187, Balance);
        }
    }

    [Fact]
    public void KeysTypedWithinOneFrameKeepTheirOrder()
    {
        Screens.card.Open(3155, null, () => { });
        Player.Step();
        foreach (var key in (string[])["3", "1", "Delete", "3", "1", ".", "5", "5"])
            Player.App.Input.Press(key);
        Player.Wait(0.2);
        Assert.Equal("31.55", Screens.card.OnboardingInput);
    }

    [Theory]
    [InlineData(-1, false)]
    [InlineData(0, true)]
    [InlineData(3, true)]
    public void PowerCutAroundThePaymentNeitherLosesNorRepeatsIt(double secondsAfter, bool isPaid)
    {
        LineUp(3, 2);
        var (balance, bills) = (Balance, Customers.ConvertAll(customer => customer.bill));
        StepUp();
        ScanAndTake();
        CountOrType();
        if (secondsAfter >= 0)
        {
            Assert.True(Screens.Open!.Accept());
            Player.Wait(secondsAfter);
        }
        Restart(Player.Kill);
        Assert.Equal(bills[(isPaid ? 1 : 0)..], Register.line.customers.Select(customer => customer.bill));
        Assert.Equal(balance + (isPaid ? bills[0] : 0), Balance);
        Assert.Equal(isPaid, Register.TipJar.Cents > 0);
    }

    [Fact]
    public void CashierFinishesACustomerWhomThePlayerBeganToServe()
    {
        LineUp(3);
        var (balance, bill) = (Balance, Customers[0].bill);
        var cashier = Station.Add(new Node("Cashier")).Add(new Presence(0.3f));
        StepUp();
        Player.Wait(1);
        Player.Tap("E");
        Assert.False(Register.TryStaff(cashier));
        Player.Tap("Escape");
        Assert.Equal(2, Register.paymentList.Count);
        Assert.True(Register.TryStaff(cashier));
        Assert.False(Register.MayEnter);

        Assert.True(Player.Until(() => !Register.ServeNext() && Register.line.IsEmpty, 10));
        Assert.Equal(balance + bill, Balance);
        cashier.Node.Destroy();
        Assert.True(Register.MayEnter);
    }

    [Fact]
    public void NextCustomerIsServedAfterOneVanishesWhilePaying()
    {
        LineUp(2, 1);
        var balance = Balance;
        StepUp();
        ScanAndTake();
        Player.Tap("5");
        Register.currentAI!.Close();
        Player.Step();
        Assert.False(CheckoutPaymentScreens.AnyOpen);
        Assert.Empty(Register.HandBackPlace.Children);
        Player.ButtonAt("Step away");

        ScanAndTake();
        CountOrType();
        Player.ClickOn("OK");
        Assert.Equal(balance + 187, Balance);
    }

    [Fact]
    public void HalfScannedBasketStaysTheSameDuringAVisitToTheCasino()
    {
        LineUp(3);
        var (balance, bill, left) = (Balance, Customers[0].bill, Register.paymentList);
        StepUp();
        Assert.True(Player.Until(() => left.Count == 3, 3));
        Player.Wait(1);
        Player.Tap("E");
        Assert.False(CasinoSceneTravel.CanTravel(exit: false));
        Player.Tap("Escape");
        Assert.True(Player.Until(() => CasinoSceneTravel.CanTravel(exit: false), 3));
        foreach (var exit in (bool[])[false, true])
        {
            Player.Travel(exit);
            Player.Wait(exit ? 0 : 120);
        }
        Assert.Equal(2, left.Count);

        StepUp();
        ScanAndTake();
        CountOrType();
        Player.ClickOn("OK");
        Assert.Equal(balance + bill, Balance);
    }

    [Fact]
    public void TipJarPaysOnceAndCanBeAimedAtNextToTheTill()
    {
        LineUp(1);
        Assert.True(Player.Until(() => !Register.ServeNext() && Register.line.IsEmpty, 10));
        var (balance, tips) = (Balance, Register.TipJar.Cents);
        Player.WalkTo(Player.PlaceOf("register-stand"));
        Player.Aim(Register.TipJar.Node.WorldPosition + new Vector3(0, 0.15f, 0));
        Player.Use();
        Assert.Equal(balance + tips, Balance);
        Register.TipJar.Interact();
        Restart(Player.Kill);
        Assert.Equal((balance + tips, 0), (Balance, Register.TipJar.Cents));
    }
}
