using System.Runtime.CompilerServices;
using Xunit;

namespace Tollaven.Tests;

public sealed class RestartTests : StationTest
{
    [Fact]
    public void NothingHoldsOnToAStationThatIsGone()
    {
        var first = PlayAndCutThePower();
        // Twice, since a few things of the last game stay until the next one uses their place.
        PlayAndCutThePower();
        PlayAndCutThePower();
        GC.Collect();
        Assert.False(first.IsAlive);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    WeakReference PlayAndCutThePower()
    {
        var game = new WeakReference(Player.App);
        Player.Wait(5);
        Player.LosePower();
        return game;
    }
}
