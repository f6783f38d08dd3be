using System.Globalization;

namespace Tollaven;

/// <summary>How money is written, the same in every language.</summary>
public static class StationCurrencyFormatter
{
    static readonly string[] CompactSuffixes = ["", "K", "M", "G"];

    /// <summary>$12.50, -$3.00</summary>
    public static string Full(float amount)
    {
        var digits = Digits(float.IsFinite(amount) ? Math.Abs(amount) : 0, "0.00");
        return (amount < 0 && digits != "0.00" ? "-$" : "$") + digits;
    }

    /// <summary>+$12.50, -$3.00</summary>
    public static string Signed(float amount) => Full(amount) is var text && text[0] == '-' ? text : "+" + text;

    /// <summary>Exact to the last cent, however many there are.</summary>
    public static string FullCents(long cents) =>
        (cents < 0 ? "-$" : "$") + Math.Abs(cents / 100m).ToString("0.00", CultureInfo.InvariantCulture);

    /// <summary>$950, $1.5K, $2.3M: for narrow counters.</summary>
    public static string Compact(float amount, string prefix)
    {
        var value = float.IsFinite(amount) ? Math.Abs((double)amount) : 0;
        var step = 0;
        // 999.6 would be written as 1000, so it counts as one step more.
        while (step < CompactSuffixes.Length - 1 && Digits(value, step == 0 ? "0" : "0.0") is var shown && (value >= 1000 || shown is "1000" or "1000.0"))
        {
            value /= 1000;
            step++;
        }
        var digits = Digits(value, step == 0 ? "0" : "0.0");
        return (amount < 0 && digits != "0" ? "-" : "") + prefix + digits + CompactSuffixes[step];
    }

    static string Digits(double value, string format) => value.ToString(format, CultureInfo.InvariantCulture);
}
