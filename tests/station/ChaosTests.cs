using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class ChaosTests
{
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void DaysEndAndNothingIsLostWhateverThePlayerPresses(int seed, bool busy)
    {
        using var visitor = new Visitor(new Visit { Seed = seed }).WaitForStation();
        if (busy)
            visitor.LetItGetBusy();
        new Fidget(visitor).PlayDays(2);
    }

    [Fact]
    public void NothingIsLostWhenThePlayerGetsInTheWayOfStaff()
    {
        using var visitor = new Visitor(new Visit { Seed = 3 }).WaitForStation();
        new StaffArea().Grow();
        new Fidget(visitor).PlayDays(2);
    }

    [Fact]
    public void NothingIsLostWhenAllBusinessesRunAtOnce()
    {
        using var visitor = new Visitor(new Visit { Seed = 5, Start = Start.Grown }).WaitForStation();
        new Fidget(visitor).PlayDays(2);
    }
}
