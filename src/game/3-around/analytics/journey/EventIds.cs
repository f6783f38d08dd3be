using System.Text;

namespace Tollaven;

/// <summary>Makes the parts of event names. Numbers are sorted into buckets, so that there are only a few different names.</summary>
public static class EventIds
{
    const int LongestPart = 40;
    const double Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

    /// <summary>Converts a name for use in an event name. Only letters, digits and underscores are left.</summary>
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

    /// <summary>
    /// Converts a sentence for use in an event name. Numbers are left out, so that "You need $12 more" has the same name as
    /// "You need $7 more".
    /// </summary>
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

    /// <summary>The category of a source from which the player got money, energy or chips, or on which they spent them.</summary>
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

    /// <summary>Returns 3 for "Day_" and "Day_3". Null if the name doesn't have this form.</summary>
    public static int? NumberAfter(string prefix, string name) =>
        name.StartsWith(prefix, StringComparison.Ordinal) && int.TryParse(name.AsSpan(prefix.Length), out var number) ? number : null;

    /// <summary>Returns "Walk" for "Onboarding_" and "Onboarding_Walk". Null if the name begins differently.</summary>
    public static string? After(string prefix, string name) =>
        name.StartsWith(prefix, StringComparison.Ordinal) ? name[prefix.Length..] : null;

    /// <summary>Rounds to whole seconds. Halves are rounded to the even number.</summary>
    public static int Whole(double seconds) => (int)Math.Round(seconds);
}
