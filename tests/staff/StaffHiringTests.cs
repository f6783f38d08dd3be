using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class StaffHiringTests : StaffTest
{
    void Wake(Worker sleeper)
    {
        new Shopkeeper(Player).Wake(sleeper);
        Assert.Equal("worker_hire", Window);
    }

    void OpenStaffPage()
    {
        Player.Tap("Tab");
        Player.Wait(0.8);
        Player.ClickOn("Staff");
        Player.Wait(0.6);
    }

    [Fact]
    public void ShiftCostsItsEnergyOnceAndContinuesAfterAPowerCut()
    {
        var energy = The.Energy.currencyAmount;
        Wake(Cashier);
        Player.App.Input.Press("1");
        Player.Step();
        Player.LosePower();
        Assert.Equal(energy - 4, The.Energy.currencyAmount);
        Assert.InRange(Cashier.shift.GetRemainingWorkingTime(), 415, 420);
        Assert.Equal(WorkerState.OnCashierPoint, Cashier.state);

        Player.Wait(30);
        var left = Cashier.shift.GetRemainingWorkingTime();
        Player.LosePower();
        Assert.Equal(left, Cashier.shift.GetRemainingWorkingTime(), 2.5);
        Assert.Equal([Cashier], Team.Where(worker => worker.IsOnDuty));
    }

    [Fact]
    public void KeysPressedWhileTheWorkerGetsUpAreForTheHireWindow()
    {
        Cashier.Node.InChildren<BuyWorkerCollider>().First().Interact();
        Player.Tap("1");
        Player.Wait(3);
        Assert.True(Cashier.IsOnDuty);
    }

    [Fact]
    public void HireWindowDoesNotOpenBehindTheTablet()
    {
        Player.Tap("Escape");
        Cashier.Node.InChildren<BuyWorkerCollider>().First().Interact();
        Player.ClickOn("More Cash");
        Player.Wait(3);
        Assert.DoesNotContain("worker_hire", OnboardingModalScope.OpenViews);

        Player.Tap("Escape");
        Player.Wait(1);
        Assert.Equal("worker_hire", Window);
    }

    [Fact]
    public void WithoutEnergyTheWorkerIsNotHiredAndLiesDownAgain()
    {
        The.Energy.IncreaseCurrencyAndSave(2 - The.Energy.currencyAmount, "test");
        Wake(Stocker);
        Assert.True(Stocker.roomRest.IsUp);
        AssertReadsWell();
        Player.Tap("1");
        Assert.Equal((2, false, "worker_hire"), (The.Energy.currencyAmount, Stocker.IsOnDuty, Window));

        Player.Tap("Escape");
        Player.Wait(3);
        Assert.Equal(("", false), (Window, Stocker.roomRest.IsUp));
        Assert.False(The.Player.controller.IsHeldStill);
    }

    [Fact]
    public void ThePassPaysForOneShiftADay()
    {
        StationVip.Extend(Player.App.Calendar.Utc.AddDays(7));
        Assert.True(Player.Until(() => !OnboardingModalScope.AnyModalOpen, 1));
        var energy = The.Energy.currencyAmount;
        Wake(Fueler);
        Assert.Contains("FREE", Player.Texts());
        Player.Tap("1");
        Assert.Equal((energy, true), (The.Energy.currencyAmount, Fueler.IsOnDuty));

        Wake(Stocker);
        Player.Tap("1");
        Assert.Equal(energy - 3, The.Energy.currencyAmount);
    }

    [Fact]
    public void WorkerBoughtInTheHireWindowStaysForGood()
    {
        Wake(Fueler);
        AssertReadsWell();
        Player.Tap("2");
        Player.Wait(0.6);
        Player.Tap("E");
        Assert.True(Player.Until(() => Fueler.shift.workForever && Window == "", 10));

        Player.LosePower();
        Fueler.shift.Timer(10 * WorkerData.ShiftSeconds);
        Player.Wait(1);
        Assert.True(Fueler.IsOnDuty);
    }

    [Fact]
    public void TeamBoughtOnTheTabletGetsUpAndIsShownAsOwned()
    {
        OpenStaffPage();
        AssertReadsWell();
        Player.ClickOn("Buy double_worker_1");
        Player.Wait(0.6);
        Player.Tap("E");
        Assert.True(Player.Until(() => Cashier.IsOnDuty && Stocker.IsOnDuty, 10));
        Player.Wait(1);
        Assert.Equal(3, Player.Labels().Count(label => label.Text == "OWNED [workers]"));
        Assert.False(Fueler.IsOnDuty);
    }

    [Fact]
    public void ServiceWorkersCardDependsOnTheirBusiness()
    {
        OpenStaffPage();
        Player.ClickOn("Services");
        void Expect(string text)
        {
            Player.Wait(1.1);
            Assert.Contains(text, Player.Texts());
            AssertReadsWell();
        }
        Expect("Reach Level 5");
        The.Stars.JumpToLevel(5);
        Expect("Unlock Car Wash");
        Player.ClickOn("Unlock car_wash");
        Expect("Open new businesses at your station");
        StationExpansions.Grant(CarWashArea.Id);
        Player.ClickOn("Staff");
        Player.Wait(0.1);
        Player.ClickOn("Services");
        Expect("Hire Forever");
        Player.ClickOn("Buy car_washer_worker");
        Player.Wait(0.6);
        Player.Tap("E");
        Player.Wait(3);
        Expect("Hired Forever");
        Assert.True(CarWash.Active!.washer.IsOnDuty);
    }

    [Fact]
    public void CardAboveAWorkerShowsTheTimeLeftUnlessTheyStayForGood()
    {
        Cashier.BeginShift("free");
        Await(Cashier, WorkerState.OnCashierPoint);
        Player.WalkTo(Player.PlaceOf("market-entrance"));
        Player.Aim(Cashier.Node.WorldPosition + new Vector3(0, 1.7f, 0));
        Player.Wait(0.1);
        var time = $"{TimeSpan.FromSeconds(MathF.Ceiling(Cashier.shift.GetRemainingWorkingTime())):m\\:ss}";
        Assert.Contains("Cashier", Player.Texts());
        Assert.Contains(time, Player.Texts());

        Cashier.WorkerIAPBought(countHire: false);
        Player.Wait(0.1);
        Assert.DoesNotContain(time, Player.Texts());
        Player.Look(270, 0);
        Player.Wait(0.1);
        Assert.DoesNotContain("Cashier", Player.Texts());
    }

    [Fact]
    public void SimulatedOwnerHiresTheWorkersTheyNeed()
    {
        new Owner(Player).Hire();
        Assert.Equal(3, Team.Count(worker => worker.IsOnDuty));
    }
}
