using Xunit;
using static Tollaven.StationServiceOnboarding;

namespace Tollaven.Tests;

public sealed class ServicePowerCutTests : ServiceLessonTest
{
    [Theory]
    [InlineData(CarWashArea.Id, CarWashDone, "YOUR CAR WASHER IS FREE")]
    [InlineData(ChargingArea.Id, EvDone, "INSTALL YOUR EV CHARGER")]
    [InlineData(HarbourArea.Id, MarketDone, "YOUR HARBOUR STOCKER IS FREE")]
    [InlineData(StraitArea.Id, BoatDone, "YOUR DOCK ATTENDANT IS FREE")]
    [InlineData(CoffeeShopArea.Id, CoffeeDone, "CLEAR THE ROOM")]
    [InlineData(BakeryArea.Id, "ShopDone.bakery", "CLEAR THE ROOM")]
    public void TheLessonIsCompletedWhenThePowerFailsAtEveryInstruction(string business, string done, string last)
    {
        foreach (var entry in StationExpansionCatalog.entries)
            Flags.Save("Expand." + entry.id);
        SetCash(6000);
        StationExpansions.Grant(business);

        Assert.Contains(last, FollowAndRead(() => Saved(done), () => Player.LosePower()));
    }
}
