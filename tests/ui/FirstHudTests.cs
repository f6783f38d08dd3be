using Xunit;

namespace Tollaven.Tests;

public sealed class FirstHudTests : FirstDayTest
{
    [Fact]
    public void NothingIsOfferedForSaleBeforeTheFirstCustomersAreServed()
    {
        var wasOffered = false;
        FollowUntil(() =>
        {
            wasOffered |= !StationOnboardingFlow.AllowsHudActions && (The.Hud.offer.IsVisible || The.Hud.vip.IsVisible) && Window == "";
            return StationOnboardingFlow.AllowsHudActions && The.Hud.offer.IsVisible;
        }, 900);
        Assert.False(wasOffered);
    }
}
