using System.Text;

namespace Tollaven;

/// <summary>The parts that events' names are joined of. Numbers go into buckets, so that there are few names to count by.</summary>
public static class EventIds
{
    const int LongestPart = 40;
    const double Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

    /// <summary>A name as part of an event's: letters, digits and single underscores.</summary>
    public static string Id(string? name)
    {
        var id = new StringBuilder();
        foreach (var letter in name ?? "")
        {
            if (id.Length == LongestPart)
                break;
            if (char.IsAsciiLetterOrDigit(letter) || letter == '_')
                id.Append(letter);
            else if (letter is ' ' or '-' or '.')
                Gap(id);
        }
        return Finished(id);
    }

    /// <summary>A sentence without its numbers, so that it is the same whatever it counts.</summary>
    public static string Words(string text)
    {
        var words = new StringBuilder();
        foreach (var letter in text)
        {
            if (words.Length == LongestPart)
                break;
            if (char.IsAsciiLetter(letter))
                words.Append(char.ToLowerInvariant(letter));
            else
                Gap(words);
        }
        return Finished(words);
    }

    static void Gap(StringBuilder id)
    {
        if (id.Length > 0 && id[^1] != '_')
            id.Append('_');
    }

    static string Finished(StringBuilder id) => id.ToString().TrimEnd('_') is { Length: > 0 } text ? text : "none";

    public static string SeqId(int number) => number > 20 ? "21p" : $"{Math.Max(number, 0):00}";
    public static string DayId(int day) => $"D{Math.Clamp(day, 1, 15):00}";
    public static string CountBucket(int count) => count switch { < 2 => $"{count}", < 4 => "2_3", < 7 => "4_6", _ => "7p" };
    public static string LengthBucket(double seconds) => seconds switch { < 5 => "lt5s", < 15 => "lt15s", < 30 => "lt30s", _ => "30sp" };

    public static string EndBucket(double seconds) =>
        seconds switch { < 30 => "lt30s", < 2 * Minute => "lt2m", < 5 * Minute => "lt5m", < 15 * Minute => "lt15m", _ => "15mp" };

    public static string GapBucket(double seconds) => seconds switch
    {
        < Minute => "lt1m",
        < 10 * Minute => "lt10m",
        < Hour => "lt1h",
        < 6 * Hour => "lt6h",
        < Day => "lt24h",
        < 2 * Day => "d1",
        < 3 * Day => "d2",
        < 7 * Day => "d3_6",
        _ => "d7p",
    };

    /// <summary>What kind of thing money, energy or chips came from or went to.</summary>
    public static string ItemType(string source, bool gain)
    {
        bool Begins(string word) => source.StartsWith(word, StringComparison.Ordinal);
        bool Ends(string word) => source.EndsWith(word, StringComparison.Ordinal);

        return source is "in_app_purchase" or "iap" ? "IAP"
            : Ends("_ad") || source is "ad_reward" ? "Ad"
            : Ends("_task") ? "Task"
            : Begins("slot_") || Begins("blackjack") || Begins("roulette") || Begins("casino") || source is "chip_exchange" ? "Casino"
            : source is "shop_order" ? "Order"
            : Begins("expansion") || !gain && source is "coffee shop" ? "Expansion"
            : Ends(" rent") || source is "customer_payment" or "checkout_tip" or "coffee shop" or "furniture_sale" or "cleaning" ? "Sale"
            : Ends("_reward") || source is "onboarding" ? "Reward"
            : "Other";
    }

    /// <summary>The 3 of "Day_3"; null when the name begins otherwise.</summary>
    public static int? NumberAfter(string prefix, string name) =>
        name.StartsWith(prefix, StringComparison.Ordinal) && int.TryParse(name.AsSpan(prefix.Length), out var number) ? number : null;

    /// <summary>The "Walk" of "Onboarding_Walk"; null when the name begins otherwise.</summary>
    public static string? After(string prefix, string name) =>
        name.StartsWith(prefix, StringComparison.Ordinal) ? name[prefix.Length..] : null;

    /// <summary>Whole seconds. Halves go to the even number.</summary>
    public static int Whole(double seconds) => (int)Math.Round(seconds);
}
