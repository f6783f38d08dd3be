using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class HelperRoomTests() : StationTest(Start.Grown)
{
    [Fact]
    public void TheHelperCoversNoLauncherAndNoToastCoversHim()
    {
        var presentation = Station.Add(new StationOnboardingPresentation());
        The.Hud.keptClear.Add(presentation.helper);
        presentation.helper.Say("PICK UP YOUR STOCK", "Walk over and pick it up.");
        The.Toasts.OpenNotification("A driver is waiting to pay for fuel. Take the payment to end the day.", 3);
        Player.Wait(1);

        var helper = presentation.helper.OnScreen;
        Assert.False(helper.Meets(The.Toasts.CardOnScreen));
        Assert.All([The.Hud.vip, The.Hud.offer, The.Hud.harbour], launcher => Assert.False(helper.Meets(launcher.OnScreen)));
    }
}
