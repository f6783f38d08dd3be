using Xunit;

namespace Tollaven.Tests;

public sealed class CurrencyTextTests
{
    [Theory]
    [InlineData(12.5f, "$12.50", "+$12.50", "$13")]
    [InlineData(17.5f, "$17.50", "+$17.50", "$18")]
    [InlineData(-3, "-$3.00", "-$3.00", "-$3")]
    [InlineData(-0.001f, "$0.00", "+$0.00", "$0")]
    [InlineData(float.NaN, "$0.00", "+$0.00", "$0")]
    [InlineData(float.NegativeInfinity, "$0.00", "+$0.00", "$0")]
    [InlineData(999.4f, "$999.40", "+$999.40", "$999")]
    [InlineData(999.6f, "$999.60", "+$999.60", "$1.0K")]
    [InlineData(-1500, "-$1,500.00", "-$1,500.00", "-$1.5K")]
    [InlineData(999_960, "$999,960.00", "+$999,960.00", "$1.0M")]
    [InlineData(5e12f, null, null, "$5000.0G")]
    public void AmountsAreRoundedAndShortenedCorrectly(float amount, string? full, string? signed, string compact)
    {
        if (full != null)
            Assert.Equal((full, signed), (StationCurrencyFormatter.Full(amount), StationCurrencyFormatter.Signed(amount)));
        Assert.Equal(compact, StationCurrencyFormatter.Compact(amount, "$"));
    }

    [Theory]
    [InlineData(345, "$3.45")]
    [InlineData(-5, "-$0.05")]
    [InlineData(99900, "$999.00")]
    [InlineData(2450000, "$24,500.00")]
    [InlineData(2450050, "$24,500.50")]
    [InlineData(long.MinValue, "-$92,233,720,368,547,758.08")]
    public void CentsAreExact(long cents, string text) => Assert.Equal(text, StationCurrencyFormatter.FullCents(cents));

    [Theory]
    [InlineData(999, "999", "999")]
    [InlineData(999_949, "999.9K", "999.95K")]
    [InlineData(999_960, "1M", "999.96K")]
    [InlineData(999_999, "1M", "1.00M")]
    [InlineData(999_960_000, "1B", "999.96M")]
    public void ChipsAreRoundedUpToTheNextUnit(double chips, string onTheHud, string atTheMachine) =>
        Assert.Equal((onTheHud, atTheMachine), (CasinoChipBalanceHUD.FormatBalance(chips), ChipPlaque.FormatChipBalance(chips)));
}
