using System.Numerics;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class TownGateTests() : StationTest(Start.Grown)
{
    /// <summary>Runs back and forth over the road, close to the wall, while cars come and go through it.</summary>
    [Theory]
    [InlineData(-64.5f, -47, -1)]
    [InlineData(74.4f, -50.5f, 1)]
    public void ACarAtATownGateNeverPushesThePlayerOutOfTheWorld(float x, float z, int side)
    {
        const float Lowest = -0.1f;
        Player.WalkTo(new(x, 0, z));
        var lowest = 0f;
        Player.Stepped = () => lowest = MathF.Min(lowest, The.Player.Feet.Y);
        for (var run = 0; run < 60; run++)
        {
            Player.Look(side * (run % 2 == 0 ? 160 : 20), 0);
            Player.Hold("W", 0.8);
            Player.Wait(0.7);
        }
        Assert.True(lowest > Lowest, $"The player sank to {lowest} m and stands at {The.Player.Feet}.");
        Player.WalkTo(new(x, 0, z));
    }

    [Fact]
    public void APlayerBelowTheGroundIsPutBackOnIt()
    {
        The.Player.playerScript.PlaceAt(new Vector3(-75, -20, -40), 0);
        Player.Wait(0.5);
        Assert.InRange(The.Player.Feet.Y, -0.1f, 0.5f);
        Player.WalkTo(new(-60, 0, -44));
    }
}
