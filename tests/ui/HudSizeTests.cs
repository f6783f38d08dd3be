using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class HudSizeTests
{
    /// <summary>Shows the whole HUD with its longest texts. No part may cover another one or extend beyond the window.</summary>
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(960, 540)]
    [InlineData(3440, 1440)]
    [InlineData(800, 1000)]
    public void HudFitsIntoEveryWindow(int width, int height)
    {
        using var player = new Visitor(new() { Size = new(width, height) }).WaitForStation();
        var hud = The.Hud;
        hud.day.Show(365, 23, 59, "Night");
        hud.fuel.Show(10000, 10000);
        hud.level.Show(100, 9999, 9999);
        hud.chips.Active = true;
        Element[] opened = [hud.cash, hud.energy, hud.chips, hud.settings, hud.vip, hud.offer, hud.harbour, hud.shop];
        hud.cash.Shop = hud.energy.Shop = hud.chips.Shop = () => { };
        hud.settings.Opens(() => { });
        foreach (var launcher in (Launcher[])[hud.vip, hud.offer, hud.harbour, hud.shop])
            launcher.Opens(() => { });
        player.Step();
        player.Step();

        Element[] blocks = [hud.day, hud.fuel, hud.level, hud.taskPlace, hud.topPlace, .. opened];
        foreach (var block in blocks)
        {
            var place = block.OnScreen;
            Assert.True(place is { X: >= 0, Y: >= 0 } && place.Right <= width && place.Bottom <= height, $"{block.Name} at {place}");
            foreach (var other in blocks)
                Assert.False(other != block && place.Grown(-0.5f).Overlaps(other.OnScreen), $"{block.Name} meets {other.Name}");
        }
        Assert.Empty(player.App.Log.Errors);
    }
}
