using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The only place that turns amounts of money into text: "$12.50", "$19,500.00". The digits are the same in every language.
/// </summary>
public static class StationCurrencyFormatter
{
    static readonly string[] CompactSuffixes = ["", "K", "M", "G"];

    public static string Full(double amount) => FullCents(Money.Cents(Finite(amount)));
    public static string FullCents(long cents) => Write(cents, "N2");

    static string Write(long cents, string format) =>
        (cents < 0 ? "-$" : "$") + Math.Abs(cents / 100m).ToString(format, CultureInfo.InvariantCulture);

    /// <summary>Shows an amount like <see cref="Full"/>. Fast enough for every frame: only a changed amount makes new text.</summary>
    public static void ShowDollars(this Label sign, double amount, string unit = "")
    {
        // Integers are formatted many times faster than decimals, and all pumps call this in every frame.
        var cents = Money.Cents(Math.Abs(Finite(amount)));
        sign.Show($"{(amount < 0 && cents > 0 ? "-$" : "$")}{cents / 100:N0}.{cents % 100:D2}{unit}");
    }

    /// <summary>For amounts that are mostly whole dollars, such as gifts and licences: "$50".</summary>
    public static string Balance(double amount) =>
        Money.Cents(Finite(amount)) is var cents && cents % 100 == 0 ? Write(cents, "N0") : Write(cents, "N2");

    public static string Balance(double amount, Currency currency) => currency == Currency.Cash ? Balance(amount) : Amount(amount);

    /// <summary>Without cents, for energy and chips: "25,000".</summary>
    public static string Amount(double amount) => Finite(amount).ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>With a sign: "+$12.50".</summary>
    public static string Signed(double amount) => Full(amount) is ['-', ..] loss ? loss : "+" + Full(amount);

    /// <summary>For counters with little room: "$12.5K".</summary>
    public static string Compact(double amount, string prefix)
    {
        var value = Math.Abs(Finite(amount));
        var (suffix, decimals) = (0, 0);
        for (; value >= 1000 && suffix < CompactSuffixes.Length - 1; suffix++)
            (value, decimals) = (value / 1000, 1);
        var text = Fixed(value, decimals);
        if (text is "1000" or "1000.0" && suffix < CompactSuffixes.Length - 1)
        {
            text = Fixed(value / 1000, 1); // 999.6 becomes "1.0K", not "1000"
            suffix++;
        }
        return (Finite(amount) < 0 && text != "0" ? "-" : "") + prefix + text + CompactSuffixes[suffix];
    }

    static double Finite(double amount) => double.IsFinite(amount) ? amount : 0;
    // Without Math.Round, 17.50 would become "18" but 26.50 "26", so that $9 looked like $8.
    static string Fixed(double value, int decimals) =>
        Math.Round(value, decimals, MidpointRounding.AwayFromZero).ToString(decimals == 0 ? "F0" : "F1", CultureInfo.InvariantCulture);
}
