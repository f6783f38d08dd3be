using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class PaymentRuleTests
{
    [Fact]
    public void ChangeNeverTakesMoreThanSixPieces()
    {
        var chance = new Chance(1, "bills");
        for (var bill = 0; bill < 15000; bill++)
        {
            var change = Money.Tender(bill, chance) - bill;
            Assert.InRange(change, 5, 2000);
            Assert.InRange(Money.Count(change).Count, 1, 6);
            Assert.Equal(change, Money.Count(change).Sum());
        }
    }

    [Theory]
    [InlineData(".75", "0.75")]
    [InlineData("007.5", "7.5")]
    [InlineData("10..005", "10.00")]
    [InlineData("1234567.05", "12345.05")]
    public void KeypadOnlyAcceptsAmounts(string keys, string shown) =>
        Assert.Equal(shown, keys.Aggregate("", (text, key) => CreditCardPayment.After(text, $"{key}")));
}
