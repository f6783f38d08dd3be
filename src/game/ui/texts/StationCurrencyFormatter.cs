using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The one place where amounts become text. The digits look the same in every language.</summary>
public static class StationCurrencyFormatter
{
    static readonly string[] CompactSuffixes = ["", "K", "M", "G"];

    /// <summary>"$12.50"</summary>
    public static string Full(float amount)
    {
        var text = Fixed(MathF.Abs(Finite(amount)), 2);
        return (amount < 0 && text != "0.00" && float.IsFinite(amount) ? "-$" : "$") + text;
    }

    /// <summary>The same on a sign that is told in every frame: it makes no text as long as the amount stays.</summary>
    public static void ShowDollars(this Label sign, float amount, string unit = "")
    {
        // Whole numbers are written many times faster, and dozens of signs ask.
        var cents = (long)Math.Round(Math.Abs(Finite(amount)) * 100.0, MidpointRounding.AwayFromZero);
        sign.Show($"{(amount < 0 && cents > 0 ? "-$" : "$")}{cents / 100}.{cents % 100:D2}{unit}");
    }

    /// <summary>"$12,500" or "$12,500.50", where there is room for a whole balance.</summary>
    public static string Balance(float amount)
    {
        var dollars = Math.Round((decimal)Finite(amount), 2);
        return (dollars < 0 ? "-$" : "$") + Math.Abs(dollars).ToString(dollars % 1 == 0 ? "N0" : "N2", CultureInfo.InvariantCulture);
    }

    public static string Balance(float amount, Currency currency) => currency == Currency.Cash ? Balance(amount) : Amount(amount);

    /// <summary>"25,000", for what is counted in whole pieces.</summary>
    public static string Amount(float amount) => Finite(amount).ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>"+$12.50"</summary>
    public static string Signed(float amount) => Full(amount) is ['-', ..] loss ? loss : "+" + Full(amount);

    /// <summary>Exact to the cent for every amount.</summary>
    public static string FullCents(long cents)
    {
        var dollars = cents / 100m;
        return (dollars < 0 ? "-$" : "$") + Math.Abs(dollars).ToString("F2", CultureInfo.InvariantCulture);
    }

    /// <summary>"$12.5K", for counters with little room.</summary>
    public static string Compact(float amount, string prefix)
    {
        var value = Math.Abs((double)Finite(amount));
        var (suffix, decimals) = (0, 0);
        for (; value >= 1000 && suffix < CompactSuffixes.Length - 1; suffix++)
            (value, decimals) = (value / 1000, 1);
        var text = Fixed(value, decimals);
        if (text is "1000" or "1000.0" && suffix < CompactSuffixes.Length - 1)
        {
            text = Fixed(value / 1000, 1); // 999.6 is rather 1.0K than 1000
            suffix++;
        }
        return (Finite(amount) < 0 && text != "0" ? "-" : "") + prefix + text + CompactSuffixes[suffix];
    }

    static float Finite(float amount) => float.IsFinite(amount) ? amount : 0;
    static string Fixed(double value, int decimals) =>
        value.ToString(decimals switch { 0 => "F0", 1 => "F1", _ => "F2" }, CultureInfo.InvariantCulture);
}
