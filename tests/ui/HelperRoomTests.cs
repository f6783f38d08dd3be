using System.Numerics;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class HelperRoomTests() : StationTest(Start.Grown)
{
    [Fact]
    public void HelperCoversNoLauncherAndNoToastCoversTheHelper()
    {
        var presentation = Station.Add(new StationOnboardingPresentation());
        The.Hud.keptClear.Add(presentation.helper);
        presentation.helper.Say("PICK UP YOUR STOCK", "Walk over and pick it up.");
        The.Toasts.OpenNotification("A driver is waiting to pay for fuel. Take the payment to end the day.", 3);
        Player.Wait(1);

        var helper = presentation.helper.OnScreen;
        Assert.False(helper.Overlaps(The.Toasts.CardOnScreen));
        Assert.All([The.Hud.vip, The.Hud.offer, The.Hud.harbour], launcher => Assert.False(helper.Overlaps(launcher.OnScreen)));
    }

    [Fact]
    public void HelperCoversNeitherTheHudNorThePieceBeingPlaced()
    {
        Debug("Time_Night");
        The.Station.objectPlacer.OpenPlacer(Furnitures.Make(Furnitures.FurnitureTypes.GusPump), ObjectPlacer.PlacementState.Furniture);
        var presentation = Station.Add(new StationOnboardingPresentation());
        The.Hud.keptClear.Add(presentation.helper);
        for (var yaw = 0; yaw < 360; yaw += 60)
        {
            Player.Look(yaw, 10);
            presentation.helper.Say("INSTALL YOUR SECOND PUMP", "The position is green and ready.");
            Player.Wait(0.5);
            var ghost = Player.App.Look.Camera.ToScreen(The.Station.objectPlacer.Ghost!.SeenBounds());
            var helper = presentation.helper.OnScreen.Grown(-1); // it may touch them
            var covered = helper.Common(ghost);
            Assert.InRange(covered.Width * covered.Height / (ghost.Width * ghost.Height), 0, 0.01f); // a corner at most
            Assert.Empty(The.Hud.keptClear.Where(element => element != presentation.helper && element.IsVisible
                && helper.Overlaps(element.OnScreen)).Select(element => element.Name));
        }
    }

    [Fact]
    public void HelperDoesNotJumpWhileThePlayerTurns()
    {
        The.Station.objectPlacer.OpenPlacer(Furnitures.Make(Furnitures.FurnitureTypes.GusPump), ObjectPlacer.PlacementState.Furniture);
        var presentation = Station.Add(new StationOnboardingPresentation());
        The.Hud.keptClear.Add(presentation.helper);
        presentation.helper.Say("MOVE TO THE PUMP SPACE", "Follow the marker to the space beside your first pump.");
        Player.Wait(1);
        var (last, longest) = (presentation.helper.OnScreen.Place, 0f);
        Player.Stepped = () =>
        {
            var place = presentation.helper.OnScreen.Place;
            (last, longest) = (place, MathF.Max(longest, Vector2.Distance(last, place)));
        };
        for (var yaw = 0; yaw <= 720; yaw += 90)
            Player.Look(yaw, yaw % 180 == 0 ? 25 : -10);
        Assert.InRange(longest, 0, 160); // pixels a frame
    }
}
