using Xunit;
using static Tollaven.StationServiceOnboarding;

namespace Tollaven.Tests;

public sealed class ServicePowerCutTests : ServiceLessonTest
{
    [Theory]
    [InlineData(StationExpansions.CarWash, CarWashDone, "YOUR CAR WASHER IS FREE")]
    [InlineData(StationExpansions.EvCharging, EvDone, "INSTALL YOUR EV CHARGER")]
    [InlineData(StationExpansions.BoatMarket, MarketDone, "YOUR HARBOUR STOCKER IS FREE")]
    [InlineData(StationExpansions.BoatFuel, BoatDone, "YOUR DOCK ATTENDANT IS FREE")]
    [InlineData(StationExpansions.CoffeeShop, CoffeeDone, "CLEAR THE ROOM")]
    public void ThePowerFailsAtEveryInstruction(string business, string done, string last)
    {
        foreach (var entry in StationExpansionCatalog.entries)
            Flags.Save("Expand." + entry.id);
        SetCash(6000);
        StationExpansions.Grant(business);

        Assert.Contains(last, FollowAndRead(() => Saved(done), () => Player.LosePower()));
    }
}
