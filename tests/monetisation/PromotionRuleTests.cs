using Xunit;

namespace Tollaven.Tests;

public sealed class PromotionRuleTests
{
    const string Query = "utm_source=tollaven&utm_medium=market_tv&utm_campaign=crosspromo&utm_content=MarketTV";

    [Theory]
    [InlineData("https://a.example/b", "Market TV!", "https://a.example/b?" + Query)]
    [InlineData("https://a.example/b?id=1#buy", "MarketTV", "https://a.example/b?id=1&" + Query + "#buy")]
    [InlineData("https://a.example/?ct={campaign}", "TVScreen", "https://a.example/?ct=tl_tv_screen")]
    [InlineData("https://a.example/?ct={campaign}", "Tv2Screen", "https://a.example/?ct=tl_tv2_screen")]
    [InlineData("https://a.example/b", " ?ü ", null)]
    [InlineData("http://a.example/b", "MarketTV", null)]
    public void ALinkSaysWhereTheVisitorComesFrom(string page, string placement, string? link) =>
        Assert.Equal(link, CrossPromo.Link(page, placement));

    [Theory]
    [InlineData("review_page = http://a.example")]
    [InlineData("brambleford_page = file:///bin/sh")]
    [InlineData("kestrelmoor_page = calc.exe")]
    [InlineData("terms = http://a.example")]
    public void OnlySecureAddressesBecomeLinks(string line)
    {
        List<string> complaints = [];
        Assert.Equal(new(), ShippingSettings.Parse([line], complaints.Add));
        Assert.Single(complaints);
    }

    [Theory]
    [InlineData("utm_source=brambleford&utm_content=Market%20TV", 0, "Brambleford:MarketTV")]
    [InlineData("utm_source=x&=y&z&utm_source=kestrelmoor&utm_content=Market+TV%", 0, "Kestrelmoor:MarketTV")]
    [InlineData("utm_source=brambleford&utm_medium=in_game_tv", 2592000, "Brambleford:BramblefordTV")]
    [InlineData("utm_source=brambleford&utm_medium=market_tv", 0, "Brambleford:MarketTv")]
    [InlineData("utm_source=brambleford", 2592001, null)]
    [InlineData(Query, 0, null)]
    [InlineData("", 0, null)]
    public void AnInstallIsCreditedToTheGameThatShowedTheLink(string referrer, long age, string? credited) => Assert.Equal(credited,
        CrossPromoInstallAttribution.ParseReferrer(referrer, 1000, 1000 + age) is var (source, where) ? $"{source.Name}:{where}" : null);

    [Theory]
    [InlineData(21.5, 24 + 21.5)]
    [InlineData(22.25, 48 + 10)]
    [InlineData(9.5, 24 + 10)]
    public void NoReminderComesAtNight(double left, double due)
    {
        var monday = new DateTime(2030, 4, 1);
        Assert.Equal(monday.AddHours(due), Reminder.Return(monday.AddHours(left), Reminder.Messages[0]).At);
    }
}
