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
            wasOffered |= UIComponents.ActionsHeld.Any && (The.Hud.offer.IsVisible || The.Hud.vip.IsVisible) && Window == "";
            return !UIComponents.ActionsHeld.Any && The.Hud.offer.IsVisible;
        }, 900);
        Assert.False(wasOffered);
    }
}
