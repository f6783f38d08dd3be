using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

static class Nights
{
    /// <summary>From END DAY through every window to the next morning.</summary>
    public static void SleepOneNight(this Visitor player)
    {
        player.Tap("N");
        Assert.True(player.Until(() => OnboardingModalScope.OpenViews.Contains("level_results"), 3));
        while (!The.Day.IsRunning || OnboardingModalScope.AnyModalOpen)
        {
            player.Wait(1);
            player.Tap("Escape");
        }
    }
}
