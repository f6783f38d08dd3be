using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Players may leave their boxes anywhere, and the station has to cope with it.</summary>
public sealed class ClutterTests : StationTest
{
    SitePlan Plan => SitePlan.Read(Player.App.Assets);

    void Pile(Vector3 place, float yaw)
    {
        for (var layer = 0; layer < 3; layer++)
            Station.Add(ProductBox.Make(Catalogue.Items[0]).Node.At(place + new Vector3(0, 0.05f + 0.45f * layer, 0), yaw));
    }

    [Fact]
    public void PlayersCanServeAndLeaveWithBoxesPiledBehindTheRegister()
    {
        var (stand, register) = (Plan.Spot("register-stand").Place, The.Station.servicePoint);
        MarketArea.FillShelves();
        Pile(stand, 0);
        Player.WalkTo(stand - Vector3.UnitX * 1.6f);
        Assert.True(Player.Until(() => register.MayEnter && !register.line.IsEmpty, 120));
        Player.Aim(Plan.Spot("register").Place);
        Player.Use();
        var (keeper, money) = (new Shopkeeper(Player), The.Cash.currencyAmount);
        for (var i = 0; i < 200 && The.Cash.currencyAmount == money; i++)
            keeper.ServeOnce();
        Assert.True(The.Cash.currencyAmount > money);
        Player.Wait(2);
        if (register.IsPlayerUsing)
            Player.Tap("Escape");
        Player.Wait(1);
        Player.WalkTo(Plan.Spot("market-entrance").Place);
    }

    [Fact]
    public void ShoppersGetPastABoxNextToTheDoor()
    {
        The.Customers.On = false;
        Player.Hover(new(-5, 3, -25), 0, 0);
        var (start, inside) = (Plan.Spot("lesson-customer").Place, Plan.Spot("market-entrance").Place);
        var box = ProductBox.Make(Catalogue.Items[0]);
        Station.Add(box.Node);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(0.1f, -9.9f), (0.32f, -9.9f), (0.43f, -9.7f), (0.98f, -10)])
        {
            box.PlaceInOtherBoxesPosition(new(x, 0.3f, z), Quaternion.Identity);
            var shopper = CustomerAI.Make(look: 0, speed: 2.3f);
            Station.Add(shopper.Node.At(start));
            Player.Wait(1);
            shopper.movement.GoToPosition(inside);
            Assert.True(Player.Until(() => shopper.movement.HasReachedPosition(inside, 1), 18), $"Stuck at {shopper.Node.WorldPosition}");
            shopper.Close();
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void DaysEndWithBoxesPiledInEveryDoorwayQueueAndWorkplace(int seed)
    {
        var (plan, luck) = (Plan, new Chance(seed, "clutter"));
        MarketArea.FillShelves();
        The.Fuel.AddFuel(100);
        string[] posts =
            ["goods-door", "market-entrance", "register-stand", "fuel-counter-1-stand", "fueler-1-wait", "pump-1-stand", "pump-1-worker"];
        var doorway = Enumerable.Range(-1, 3).Select(i => plan.Spot("market-door").Place + Vector3.UnitX * i);
        var shelves = Cabinets.Select(cabinet => cabinet.shelves[0].GetWorkerStandingPosition(0));
        Player.Wait(luck.Between(0, 40));
        foreach (var place in posts.Select(post => plan.Spot(post).Place)
            .Concat([.. doorway, .. shelves, .. plan.Path("register-queue")[..4], .. plan.Path("fuel-queue-1")]))
            Pile(place, luck.Between(0, 20));
        var money = The.Cash.currencyAmount;
        Debug("Hire_Station_Team");

        Assert.True(Player.Until(() =>
        {
            if (OnboardingModalScope.AnyModalOpen)
                Player.Tap("Escape");
            The.Fuel.AddFuel(1);
            return The.Day.JobsDone;
        }, 700), Facts.Read(Player, "customers") + Facts.Read(Player, "staff"));
        Assert.True(The.Cash.currencyAmount > money + 50);
    }
}
