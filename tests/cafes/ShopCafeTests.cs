using System.Numerics;
using Tollaven.Engine;
using Xunit;
using static Tollaven.ShopKeeper;

namespace Tollaven.Tests;

public sealed class ShopCafeTests : CafeTest
{
    ShopCafe Open(string stars, string shop = CoffeeShopArea.Id)
    {
        StationExpansions.Grant(shop);
        var renovation = ShopRenovation.Find(shop)!;
        renovation.Renovate(stars);
        Player.Hover(renovation.Node.ToWorld(new(-3.95f, 0.3f, -3.1f)), 150, 0); // from this corner, the player sees the whole room
        Player.Wait(0.1);
        return Station.InChildren<ShopCafe>().Single(cafe => cafe.Shop.Id == shop);
    }

    [Theory]
    [InlineData("1100", CoffeeShopArea.Id)]
    [InlineData("3333", CoffeeShopArea.Id)]
    [InlineData("1100", BakeryArea.Id)]
    [InlineData("3333", BakeryArea.Id)]
    public void EveryGuestIsServedAndNothingFloats(string stars, string shop)
    {
        var cafe = Open(stars, shop);
        var (keeper, door) = (cafe.Keeper!, Station.Part(cafe.Shop.Business.title + " door").Get<MarketDoor>()!);
        var (cash, stood) = (The.Cash.currencyAmount, keeper.Node.WorldPosition);
        var (served, tasted) = (new HashSet<HarbourPatron>(), new HashSet<Treat>());
        var visits = Watch(cafe, 300, ShopCafe.GuestsMax, () =>
        {
            AssertKeepsOffTheFurniture(cafe, keeper.Node);
            Assert.True(Vector3.Distance(stood, stood = keeper.Node.WorldPosition) < 0.4f, $"The keeper jumps to {stood}.");
            foreach (var guest in cafe.Patrons.Where(guest => !guest.Away))
            {
                if (guest.Manners.Treat != null)
                    served.Add(guest);
                if (guest.Manners.Treat is { IsLifted: true } treat && Townspeople.IsInView(guest.Node.WorldPosition))
                {
                    tasted.Add(treat);
                    Assert.InRange(Vector3.Distance(guest.Get<CustomerAnimation>()!.Hand, treat.Held.WorldPosition), 0, 0.2f);
                }
                Assert.True(guest.Now != HarbourPatron.Stage.FromChair || served.Contains(guest), $"Nothing was served at {guest.Seat}.");
                if (guest.Now == HarbourPatron.Stage.Leaving)
                    served.Remove(guest);
                Assert.True(door.IsOpen || Geometry.FlatDistance(guest.Node.WorldPosition, door.Node.WorldPosition) > 0.8f);
            }
            if (keeper.Now is not (Duty.Serving or Duty.Clearing))
                Assert.All(cafe.Node.InChildren<Treat>(), treat => Assert.True(Stands(treat, cafe), $"{treat.Node.Path} floats."));
        });
        Assert.InRange(visits, 8, 50);
        Assert.InRange(tasted.Count, 5, 50);
        Assert.Equal(cash, The.Cash.currencyAmount);

        The.Day.DebugSetHour(22);
        Assert.True(Player.Until(() => cafe.Present == 0 && keeper.Now == Duty.AtCounter && !The.Day.IsRunning, 120));
        Assert.Empty(cafe.Node.InChildren<Treat>());
        Assert.False(door.IsOpen);
    }

    static bool Stands(Treat treat, ShopCafe cafe)
    {
        var place = treat.Node.WorldPosition;
        return treat.Node.Parent!.Get<CafeTable>() is { } table
            ? MathF.Abs(place.Y - table.Centre.Y) < 0.01f && Geometry.FlatDistance(place, table.Centre) < 0.5f
            : Vector3.Distance(place, cafe.Keeper!.Get<CustomerAnimation>()!.Hand) < 0.4f;
    }

    [Theory]
    [InlineData(CoffeeShopArea.Id)]
    [InlineData(BakeryArea.Id)]
    [InlineData(ClothingStoreArea.Id)]
    public void EveryPlaceCanBeReachedOnceTheShopIsBought(string shop)
    {
        var (map, gait, renovation) = (The.Station.place.Map, HarbourPatron.Gait, ShopRenovation.Find(shop)!);
        bool Reached(Vector3 goal)
        {
            List<Vector3> way = [];
            map.Path(renovation.Gate, goal, gait, way);
            return map.IsFree(goal, gait) && way.Count > 0 && Geometry.FlatDistance(way[^1], goal) < 0.05f;
        }

        var keepers = renovation.Node.Part("Building").Where(mark => mark.Name is "Keeper" or "Kitchen").ToList();
        Assert.DoesNotContain(keepers, mark => Reached(mark.WorldPosition));
        foreach (var stars in new[] { "1100", "1111", "2222", "3333" })
        {
            var cafe = Open(stars, shop);
            var places = cafe.Tables.SelectMany(table => table.seats.Select(seat => seat.Approach))
                .Concat(cafe.Shop.Serves == null ? [] : cafe.Tables.Select(table => table.Stand))
                .Concat(keepers.Select(mark => mark.WorldPosition)).ToList();
            Assert.InRange(places.Count, 4, 40);
            Assert.Empty(places.Where(place => !Reached(place)).Select(place => $"{stars}: {renovation.Node.ToLocal(place)}"));
        }
    }

    [Fact]
    public void GuestsOfTheClothingStoreLookAtTheGoodsAndAreNotServed()
    {
        var cafe = Open("3333", ClothingStoreArea.Id);
        HashSet<CafeTable> seen = [];
        var visits = Watch(cafe, 300, ShopCafe.GuestsMax, () =>
        {
            seen.UnionWith(cafe.Tables.Where(goods => goods.HasSeatedGuest));
            foreach (var guest in cafe.Patrons.Where(guest => guest.Seated))
            {
                Assert.InRange(Geometry.FlatDistance(guest.Node.WorldPosition, guest.Seat.Place), 0, 0.5f);
                Assert.InRange(Geometry.AngleTo(guest.Node.WorldRotation.Yaw(), guest.Seat.Yaw), -1, 1);
            }
            Assert.Equal(Duty.AtCounter, cafe.Keeper!.Now);
        });
        Assert.InRange(visits, 8, 50);
        Assert.InRange(seen.Count, 6, cafe.Tables.Count);
        Assert.Empty(cafe.Node.InChildren<Treat>());

        The.Day.DebugSetHour(22);
        Assert.True(Player.Until(() => cafe.Present == 0 && !The.Day.IsRunning, 120));
    }

    [Fact]
    public void NobodyHidesTheNewPiecesInTheCutSceneOfAnUpgrade()
    {
        using var held = The.Day.HoldTimer();
        var cafe = Open("2111", ClothingStoreArea.Id);
        Player.Wait(30);
        var renovation = ShopRenovation.Find(ClothingStoreArea.Id)!;
        var sizes = cafe.Patrons.Where(guest => !guest.Away).ToDictionary(guest => guest.Node, guest => guest.Node.Scale);
        SetCash(5000);
        renovation.Buy(1);
        Player.Wait(2.5);
        var near = sizes.Keys.Where(guest => Geometry.FlatDistance(guest.WorldPosition, Player.App.Look.Camera.Place) < 6).ToList();
        Assert.NotEmpty(near);
        Assert.All(near, guest => Assert.InRange(guest.Scale.Y, 0, 0.01f));
        Assert.True(Player.Until(() => !renovation.Busy, 5));
        Assert.All(sizes, guest => Assert.Equal(guest.Value, guest.Key.Scale));
    }

    [Fact]
    public void NobodyVanishesWhileTheNewPiecesAreFilmed()
    {
        using var held = The.Day.HoldTimer();
        var cafe = Open("1111");
        var renovation = ShopRenovation.Find(CoffeeShopArea.Id)!;
        var show = renovation.Get<ShopUpgradeShow>()!;
        SetCash(10_000);
        for (var station = 0; station < RentedShop.StationCount; station++)
        {
            Assert.True(Player.Until(() => cafe.Keeper!.Now == Duty.ToTable, 90));
            renovation.Buy(station);
            Assert.True(Player.Until(() => show.KeptClear != null, 2));
            Player.Step();
            var visible = cafe.Node.Children.Where(person => person.Get<Walker>() != null && person.Scale.Y > 0.01f).ToList();
            for (; show.KeptClear != null; Player.Step())
                Assert.All(visible, person => Assert.True(person.Scale.Y > 0.01f, $"{person.Name} vanishes."));
            Assert.True(Player.Until(() => !renovation.Busy, 2));
        }
    }

    [Fact]
    public void WhileThePlayerIsFarAwayTheShopIsHalfFullAndNobodyWalksAbout()
    {
        using var held = The.Day.HoldTimer();
        var cafe = Open("3333", BakeryArea.Id);
        Player.Hover(new(12, 0.3f, 24), 0, 0);
        Player.Wait(90);
        Assert.InRange(cafe.Present, ShopCafe.GuestsMax / 2, ShopCafe.GuestsMax - 3);
        Assert.Equal(cafe.Present, cafe.Patrons.Count(guest => guest.Seated));
    }

    [Fact]
    public void TheCafeOpensWithTheCounterAndGuestsKeepTheirTableWhenItGrows()
    {
        using var held = The.Day.HoldTimer();
        var cafe = Open("1000");
        Player.Wait(25);
        Assert.Equal((null, 0), (cafe.Keeper, cafe.Present));

        ShopRenovation.Find(CoffeeShopArea.Id)!.Renovate("1100");
        Player.Wait(1);
        var (served, before) = (cafe.Tables.First(table => table.treats.Count > 0), cafe.Tables.Count);
        ShopRenovation.Find(CoffeeShopArea.Id)!.Renovate("2111");
        Player.Wait(2);
        Assert.True(cafe.Tables.Count > before);
        Assert.Contains(served, cafe.Tables);
        Assert.Equal(served.guests.Count, served.treats.Count);
        Assert.NotEmpty(served.treats);
    }

    [Fact]
    public void TheBaristaTakesCoffeeBackIfTheGuestsHaveLeft()
    {
        using var held = The.Day.HoldTimer();
        var cafe = Open("3333");
        Assert.True(Player.Until(() => cafe.Keeper!.Now == Duty.ToTable, 90));
        var carried = cafe.Keeper!.Node.InChildren<Treat>().ToList();
        Assert.InRange(carried.Count, 2, 3);
        Assert.True(Player.Until(() =>
        {
            foreach (var table in cafe.Tables)
                table.Leave(); // new guests too, or they would get the coffee
            return carried.TrueForAll(cup => cup.IsDestroyed);
        }, 90));
    }

    [Fact]
    public void GuestsGetPastThePlayerInTheDoorway()
    {
        var cafe = Open("3333");
        Player.Hover(new(18.55f, 0.3f, -69.6f), 180, 0);
        Assert.InRange(Watch(cafe, 300, ShopCafe.GuestsMax), 10, 50);
    }

    [Fact]
    public void TheBaristaServesATableEvenIfThePlayerStandsInTheWay()
    {
        using var held = The.Day.HoldTimer();
        var cafe = Open("3333");
        Assert.True(Player.Until(() => cafe.Keeper!.Now == Duty.Making, 90));
        var table = cafe.Tables.First(table => table.AwaitsTreats);
        Player.Hover(table.Stand, 0, 0);
        Assert.True(Player.Until(() => table.treats.Count > 0, 24));
    }

    [Fact]
    public void TheBaristaWhoWalksThroughThePlayerVanishesWithTheTray()
    {
        var cafe = Open("3333");
        Assert.True(Player.Until(() => cafe.Keeper!.Now == Duty.ToTable, 90));
        var carried = cafe.Keeper!.Node.InChildren<MeshView>().ToList();
        Player.Hover(cafe.Keeper.Node.WorldPosition - new Vector3(0, 0.4f, 0), 0, 0);
        Assert.All(carried, view => Assert.False(view.Visible));
        Player.Hover(new(0, 30, 0), 0, 0);
        Assert.All(carried, view => Assert.True(view.Visible));
    }

    [Fact]
    public void TheKeeperComesWhenTheShopOpensAndGreetsThePlayer()
    {
        var cafe = Open("1000", ClothingStoreArea.Id);
        Assert.Null(cafe.Keeper);
        Open("1100", ClothingStoreArea.Id);
        var keeper = cafe.Keeper!.Node;
        var bones = keeper.Get<Bones>()!;
        bool Waves() => bones.Place("rig:RightHand").Y > bones.Place("rig:Head").Y;
        Player.Look(0, 0);
        Assert.False(Player.Until(Waves, 3));
        The.Player.playerScript.PlaceAt(keeper.ToWorld(new(0, 0, 4)), 180);
        Assert.True(Player.Until(Waves, 2));
    }
}
