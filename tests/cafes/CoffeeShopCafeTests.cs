using System.Numerics;
using Tollaven.Engine;
using Xunit;
using static Tollaven.CoffeeShopBarista;

namespace Tollaven.Tests;

public sealed class CoffeeShopCafeTests : CafeTest
{
    static readonly Vector3 Corner = new(17.2f, 0.3f, -71.8f); // inside, from where the player sees the whole room

    CoffeeShopCafe Open(string stars)
    {
        StationExpansions.Grant(CoffeeShopArea.Id);
        ShopRenovation.Find(CoffeeShopArea.Id)!.Renovate(stars);
        Player.Hover(Corner, 150, 0);
        Player.Wait(0.1);
        return Station.InChildren<CoffeeShopCafe>().Single();
    }

    [Theory]
    [InlineData("1100")]
    [InlineData("3333")]
    public void EveryGuestIsServedAndNoCupFloats(string stars)
    {
        var cafe = Open(stars);
        var (barista, door) = (cafe.Barista!, Station.Part("Coffee Shop door").Get<MarketDoor>()!);
        var (cash, stood) = (The.Cash.currencyAmount, barista.Node.WorldPosition);
        var (served, drank) = (new HashSet<HarbourPatron>(), new HashSet<CoffeeCup>());
        var visits = Watch(cafe, 300, CoffeeShopCafe.GuestsMax, () =>
        {
            AssertKeepsOffTheFurniture(cafe, barista.Node);
            Assert.True(Vector3.Distance(stood, stood = barista.Node.WorldPosition) < 0.4f, $"The barista jumps to {stood}.");
            foreach (var guest in cafe.Patrons.Where(guest => !guest.Away))
            {
                if (guest.Manners.Cup != null)
                    served.Add(guest);
                if (guest.Manners.Cup is { IsLifted: true } cup && Townspeople.IsInView(guest.Node.WorldPosition))
                {
                    drank.Add(cup);
                    Assert.InRange(Vector3.Distance(guest.Get<CustomerAnimation>()!.Hand, cup.Cup.WorldPosition), 0, 0.2f);
                }
                Assert.True(guest.Now != HarbourPatron.Stage.FromChair || served.Contains(guest), $"No coffee at {guest.Seat}.");
                if (guest.Now == HarbourPatron.Stage.Leaving)
                    served.Remove(guest);
                Assert.True(door.IsOpen || Geometry.FlatDistance(guest.Node.WorldPosition, door.Node.WorldPosition) > 0.8f);
            }
            if (barista.Now is not (Duty.Serving or Duty.Clearing))
                Assert.All(cafe.Node.InChildren<CoffeeCup>(), cup => Assert.True(Stands(cup, cafe), $"{cup.Node.Path} floats."));
        });
        Assert.InRange(visits, 12, 50);
        Assert.InRange(drank.Count, 5, 50);
        Assert.Equal(cash, The.Cash.currencyAmount);

        The.Day.DebugSetHour(22);
        Assert.True(Player.Until(() => cafe.Present == 0 && barista.Now == Duty.AtCounter && !The.Day.IsRunning, 120));
        Assert.Empty(cafe.Node.InChildren<CoffeeCup>());
        Assert.False(door.IsOpen);
    }

    static bool Stands(CoffeeCup cup, CoffeeShopCafe cafe) => cup.Node.Parent!.Get<CafeTable>() is { } table
        ? MathF.Abs(cup.Node.WorldPosition.Y - table.Centre.Y) < 0.01f && Geometry.FlatDistance(cup.Node.WorldPosition, table.Centre) < 0.5f
        : Vector3.Distance(cup.Node.WorldPosition, cafe.Barista!.Get<CustomerAnimation>()!.Hand) < 0.4f;

    [Fact]
    public void TheCafeOpensWithTheCounterAndGuestsKeepTheirTableWhenItGrows()
    {
        using var held = The.Day.HoldTimer();
        var cafe = Open("1000");
        Player.Wait(25);
        Assert.Equal((null, 0), (cafe.Barista, cafe.Present));

        ShopRenovation.Find(CoffeeShopArea.Id)!.Renovate("1100");
        Player.Wait(1);
        var (served, before) = (cafe.Tables.First(table => table.cups.Count > 0), cafe.Tables.Count);
        ShopRenovation.Find(CoffeeShopArea.Id)!.Renovate("2111");
        Player.Wait(2);
        Assert.True(cafe.Tables.Count > before);
        Assert.Contains(served, cafe.Tables);
        Assert.Equal(served.guests.Count, served.cups.Count);
        Assert.NotEmpty(served.cups);
    }

    [Fact]
    public void TheBaristaTakesCoffeeBackIfTheGuestsHaveLeft()
    {
        using var held = The.Day.HoldTimer();
        var cafe = Open("3333");
        Assert.True(Player.Until(() => cafe.Barista!.Now == Duty.ToTable, 90));
        var carried = cafe.Barista!.Node.InChildren<CoffeeCup>().ToList();
        Assert.InRange(carried.Count, 2, 3);
        foreach (var table in cafe.Tables)
            table.Leave();
        Assert.True(Player.Until(() => carried.Any(cup => cup.IsDestroyed || !cup.Node.IsPartOf(cafe.Barista.Node)), 90));
        Assert.All(carried, cup => Assert.True(cup.IsDestroyed));
    }

    [Fact]
    public void GuestsGetPastThePlayerInTheDoorway()
    {
        var cafe = Open("3333");
        Player.Hover(new(18.55f, 0.3f, -69.6f), 180, 0);
        Assert.InRange(Watch(cafe, 170, CoffeeShopCafe.GuestsMax), 8, 30);
    }

    [Fact]
    public void TheBaristaServesATableEvenIfThePlayerStandsInTheWay()
    {
        using var held = The.Day.HoldTimer();
        var cafe = Open("3333");
        Assert.True(Player.Until(() => cafe.Barista!.Now == Duty.Making, 90));
        var table = cafe.Tables.First(table => table.AwaitsCoffee);
        Player.Hover(table.Stand, 0, 0);
        Assert.True(Player.Until(() => table.cups.Count > 0, 24));
    }
}
