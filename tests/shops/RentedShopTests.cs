using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class RentedShopTests : StationTest
{
    static ShopRenovation Shop => ShopRenovation.Find(BakeryArea.Id)!;

    [Fact]
    public void APowerCutCostsNeitherMoneyNorRent()
    {
        var entry = Shop.Shop.Business;
        SetCash(entry.price + Shop.FirstUpgradePrice);
        Assert.True(StationExpansions.TryUnlock(entry, entry.requiredLevel, The.Cash));
        Player.LosePower();
        Assert.Equal((Shop.FirstUpgradePrice, true, "0000"), (The.Cash.currencyAmount, Shop.IsOwned, Shop.StarDigits));

        Assert.True(Shop.Buy(0));
        Player.Wait(1.4);
        Player.LosePower();
        Assert.Equal((0, "1000", "1000"), (The.Cash.currencyAmount, Shop.StarDigits, Game.Store.Get("Shop.bakery.Stars", "")));

        Shop.Renovate("1100");
        Player.App.Calendar.Skip(TimeSpan.FromHours(4));
        var rent = Shop.Rent;
        Assert.True(Shop.CollectRent(default));
        Player.LosePower();
        Assert.Equal((rent, 0), (The.Cash.currencyAmount, Shop.Rent));
    }

    [Fact]
    public void TheReminderWaitsForTheLastBox()
    {
        foreach (var id in (string[])[BakeryArea.Id, ClothingStoreArea.Id])
        {
            StationExpansions.Grant(id);
            ShopRenovation.Find(id)!.Renovate("1100");
        }
        Player.App.Calendar.Skip(TimeSpan.FromHours(3));
        Assert.True(Shop.CollectRent(default));
        Assert.Equal(ShopRenovation.RentFillSeconds, ShopRenovation.SecondsUntilAllRentBoxesFull, 60f);
    }

    [Fact]
    public void TheKeeperGreetsThePlayerAndIsOnlyThereWhileTheyCanBeSeen()
    {
        StationExpansions.Grant(BakeryArea.Id);
        Shop.Renovate("1000");
        var counter = Shop.Node.Part("Keeper");
        The.Player.playerScript.PlaceAt(Shop.Gate, 180);
        Player.Wait(0.5);
        Assert.Empty(counter);

        Shop.Renovate("1100");
        Player.Wait(0.5);
        var keeper = Assert.Single(counter);
        var bones = keeper.Get<Bones>()!;
        bool Waves() => bones.Place("rig:RightHand").Y > bones.Place("rig:Head").Y;
        Assert.False(Player.Until(Waves, 2));
        The.Player.playerScript.PlaceAt(counter.ToWorld(new(0, 0, 4)), 180);
        Assert.True(Player.Until(Waves, 2));

        Player.Look(0, 0);
        Player.Wait(0.1);
        Assert.False(keeper.Active);
    }
}
