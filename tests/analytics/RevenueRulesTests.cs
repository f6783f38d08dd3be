using System.Globalization;
using Xunit;

namespace Tollaven.Tests;

public sealed class RevenueRulesTests
{
    [Theory]
    [InlineData("1~1.35.89 2~89~dv. 2~89~dv 2~89.7~dv.5", true)]
    [InlineData(" 1~1.35.41 2~89~dx.5 2~89 1~89~dv. 3~89 1~ 1~1..89 1~07.89 1~8a.89 1~890 2~1~dv.89 2~89~dv.1~2", false)]
    public void OnlyAValidListGivesConsentToAProvider(string values, bool named) =>
        Assert.All(values.Split(' '), value => Assert.Equal(named, PrivacyPlatform.HasAdditionalConsentForProvider(value, "89")));

    [Theory]
    [InlineData("0.125", 1, "EUR", 13)]
    [InlineData("0", 1, "usd", 0)]
    [InlineData("21474836.47", 1, "USD", int.MaxValue)]
    [InlineData("21474836.475", 1, "USD", null)]
    [InlineData("79228162514264337593543950335", 2, "USD", null)]
    [InlineData("1", 0, "USD", null)]
    [InlineData("-1", 1, "USD", null)]
    [InlineData("1", 1, "US$", null)]
    public void APurchaseIsConvertedToWholeCentsOrRejected(string price, int quantity, string currency, int? cents)
    {
        var sound = RevenuePolicy.TryPurchase(decimal.Parse(price, CultureInfo.InvariantCulture), quantity, currency, out var total, out _);
        Assert.Equal(cents, sound ? RevenuePolicy.EventAnalyticsCents(total) : null);
    }

    [Fact]
    public void TheInboxReadsItsOwnFileAndSkipsDamagedLines()
    {
        var path = Path.GetTempFileName();
        File.WriteAllText(path, "\uFEFFa\tINTER\tu\t0.1\tn\tp\tc\n\tINTER\tu\t0.1\tn\tp\tc\tt\r\nb\tINTER\tu\tmuch\tn\tp\tc\tt\n");
        var ad = new RevenuePaidAdInbox.Ad("c", "BANNER", "u", 0.1 + 0.2, "n", "two\twords", "two\nlines", "t");
        new RevenuePaidAdInbox(path).Add(ad);
        var inbox = new RevenuePaidAdInbox(path);
        Assert.Equal([ad with { Placement = "two words", Creative = "two lines" }], inbox.Take(withLeftover: true));
        inbox.Saved();
        Assert.False(File.Exists(path));
    }
}
