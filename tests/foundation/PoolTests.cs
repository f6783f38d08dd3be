/*
 * Checks that a Pool makes nodes on demand, refills itself over time and resets what it gets back.
 */
using System.Numerics;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class PoolTests : StationTest
{
    [Fact]
    public void PoolIsNeverEmptyAndResetsReturnedNodes()
    {
        var made = 0;
        var pool = Station.Add(new Node("Stack")).Add(new Pool(() => new($"Thing {++made}")));
        var hand = Station.Add(new Node("Hand"));
        var taken = Enumerable.Range(0, 7).Select(_ => pool.SpawnAndGetObject(hand)).ToList();
        Assert.Equal((7, 7, 0), (taken.Distinct().Count(thing => thing.IsActive), made, pool.Count));

        // Changed so that a missing reset would show.
        taken[0].Scale = new(0.01f);
        pool.CloseObjectAndAddList(taken[0]);
        Assert.False(taken[0].IsActive);
        Player.Step();
        // Only one node came back, so the other is the pool's own refill; a second later five are
        // waiting.
        Assert.Equal(2, pool.Count);
        Player.Wait(1);
        Assert.Equal(5, pool.Count);
        Assert.Same(taken[0], pool.SpawnAndGetObject(hand));
        Assert.Equal((true, Vector3.One), (taken[0].IsActive, taken[0].Scale));
    }
}
