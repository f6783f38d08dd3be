using Xunit;
using static Tollaven.EventIds;

namespace Tollaven.Tests;

public sealed class EventIdTests
{
    [Theory]
    [InlineData("  My-Worker.01 ", "My_Worker_01", "my_worker")]
    [InlineData("Star_level_ upgrade_ x2", "Star_level_upgrade_x2", "star_level_upgrade_x")]
    [InlineData("Café: $4!", "Caf_4", "caf")]
    [InlineData("---", "none", "none")]
    [InlineData("abcdefghijabcdefghijabcdefghijabcdefghi jabc", "abcdefghijabcdefghijabcdefghijabcdefghi",
        "abcdefghijabcdefghijabcdefghijabcdefghi")]
    public void AnyTextBecomesAValidPartOfAName(string text, string id, string words) => Assert.Equal((id, words), (Id(text), Words(text)));

    [Fact]
    public void BucketsHaveTheRightLimits()
    {
        static string Each<T>(Func<T, string> bucket, params T[] values) => string.Join(' ', values.Select(bucket));

        Assert.Equal("00 00 01 20 21p", Each(SeqId, -1, 0, 1, 20, 21));
        Assert.Equal("D01 D15", Each(DayId, 0, 99));
        Assert.Equal("-1 1 2_3 2_3 4_6 4_6 7p", Each(CountBucket, -1, 1, 2, 3, 4, 6, 7));
        Assert.Equal("lt5s lt15s lt30s 30sp", Each(LengthBucket, 4.9, 5, 15, 30));
        Assert.Equal("lt30s lt2m lt5m lt15m 15mp", Each(EndBucket, 29.9, 30, 120, 300, 900));
        Assert.Equal("lt1m lt10m lt1h lt6h lt24h d1 d2 d3_6 d7p",
            Each(GapBucket, 59.9, 60, 600, 3600, 21_600, 86_400, 172_800, 259_200, 604_800));
    }

    [Theory]
    [InlineData("iap", true, "IAP")]
    [InlineData("day_reward_ad", true, "Ad")]
    [InlineData("ad_reward", true, "Ad")]
    [InlineData("casino_daily_task", true, "Task")]
    [InlineData("casino_win", true, "Casino")]
    [InlineData("coffee shop", false, "Expansion")]
    [InlineData("coffee shop", true, "Sale")]
    [InlineData("away rent", true, "Sale")]
    [InlineData("day_reward", true, "Reward")]
    [InlineData("energy_use", false, "Other")]
    public void TheFirstMatchingRuleDecidesTheCategory(string source, bool gain, string type) => Assert.Equal(type, ItemType(source, gain));
}
