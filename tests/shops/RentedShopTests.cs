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
}
